-- Behind one address others can use up all tries of those who are new in a class, with children made for it.
-- But nobody can make a family of an earlier day: it has some of its own. Those that came in the same week
-- have so few together that it doesn't pay to keep families ready.
create or replace function app.limits(p_key text) returns table (place text, allowed integer, pause interval, is_proven boolean)
language sql stable set search_path = '' as $$
  select rule.place, rule.allowed, rule.pause, rule.is_proven
  from (select split_part(p_key, ':', 1) as kind, app.sender() as sender) asked,
  lateral (values
    -- Of somebody known.
    ('pin', p_key, 10, interval '1 hour', false),
    ('family-pin', p_key, 5, interval '1 hour', true),
    ('family-pin', split_part(p_key, '@', 1), 60, interval '3 days', false),
    ('tuvo-code', p_key, 30, interval '10 minutes', false),
    ('family-code', p_key, 100, interval '10 minutes', false),
    ('own-password', p_key, 20, interval '5 minutes', true),
    -- Of all others.
    ('card', coalesce('card' || sender, p_key), 200, interval '5 seconds', sender is null),
    ('link', coalesce('link' || sender, p_key), 200, interval '5 seconds', false),
    ('invite', coalesce('invite' || sender, p_key), 200, interval '5 seconds', false),
    ('child-code', 'child-code' || sender, 100, interval '10 minutes', false),
    ('child-code', 'child-code', 1200, interval '50 seconds', false),
    ('new-pin', p_key || sender, 10, interval '12 hours', false),
    ('new-pin', p_key, 120, interval '1 hour', false),
    ('password', p_key || sender, 20, interval '5 minutes', true),
    ('password', p_key, 240, interval '25 seconds', true)
  ) rule (kind, place, allowed, pause, is_proven)
  where rule.kind = asked.kind and rule.place is not null
$$;

-- A PIN is short. A teacher types it on the tablets of her own children, of whom nobody else can make
-- more. Whoever only wants to come into her class shares a few tries with all who do; a family that came
-- before today has some more when those are used up.
create or replace function app.check_pin(p_student uuid, p_teacher uuid, p_pin text) returns jsonb language plpgsql set search_path = '' as $$
declare kept text; keys text[]; key text; refused jsonb;
begin
  select hash into kept from app.teacher_pins where teacher_id = p_teacher;
  if p_teacher is not null and kept is null then return app.refusal('no_pin'); end if;
  keys := array(select 'pin:' || id from unnest(p_student || app.known_here()) with ordinality known (id, place)
    where id = p_teacher or exists (
      select from public.students s join public.classes c on c.id = s.class_id where s.id = known.id and c.teacher_id = p_teacher)
    order by place limit 1);
  if keys = '{}' then
    keys := 'new-pin:' || coalesce(p_teacher::text, app.keyed_hash(p_student::text)) || array(
      select 'family-pin:' || p_teacher || to_char(created_at, ' IYYY-IW@') || adult_id
        from app.tuvo_children join auth.users on id = adult_id
        where student_id = p_student and p_teacher is not null and created_at < date_trunc('day', now()));
  end if;
  -- The first that has a try left, else the one that has one soonest.
  select tried.key, wait into key, refused from unnest(keys) with ordinality tried (key, place), app.wait_for(tried.key) wait
    order by (wait -> 'retry_after_seconds')::integer nulls first, place limit 1;
  return coalesce(refused, app.count_try(key, coalesce(kept = extensions.crypt(p_pin, kept), false)));
end $$;

-- Wrong tries tell nothing about a new PIN.
create or replace function public.set_teacher_pin(p_pin text) returns void language plpgsql security definer set search_path = '' as $$
begin
  perform app.demand(app.my_role() = 'teacher');
  if p_pin is null or p_pin !~ '^[0-9]{4,6}$' then raise exception 'a PIN has 4 to 6 digits' using errcode = '22023'; end if;
  insert into app.teacher_pins values (auth.uid(), app.slow_hash(p_pin)) on conflict (teacher_id) do update set hash = excluded.hash;
  delete from app.tries where key ~ ('pin:' || auth.uid()) or key in (
    select 'pin:' || s.id from public.students s join public.classes c on c.id = s.class_id where c.teacher_id = auth.uid());
end $$;

-- Wrong PINs are kept until time has left nothing of them.
create or replace function public.tidy() returns void language sql security definer set search_path = '' as $$
  delete from auth.users u where is_anonymous and created_at < now() - interval '1 day'
    and not exists (select from app.student_logins where user_id = u.id);
  delete from app.invites where expires_at < now();
  delete from app.parent_links where expires_at < now();
  delete from app.tuvo_codes where expires_at < now();
  delete from app.tries where last_at < now() - case when key ~ '^(new|family)-pin' then interval '180 days' else interval '2 days' end;
  delete from app.deleted_sessions where deleted_at < now() - interval '1 year';
  update public.activities set closed_at = now() where closed_at is null and sent_at <= now() - interval '12 hours';
$$;
