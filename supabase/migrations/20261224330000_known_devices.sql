-- Whoever tries codes can come with any number of accounts, and from several addresses. So a try is
-- counted apart where somebody is known whom it concerns: nobody else can use those tries up. All others
-- share theirs, by where they come from; where something short could be found by many together, also in
-- total. No place has more than a twelfth of that: ten of them leave enough for everybody else.

-- The device, and who signed in on it, the last first: nothing on a hosted project, which can't prove it.
create function app.known_here() returns uuid[] language sql stable set search_path = '' as
  $$ select coalesce(string_to_array(nullif(current_setting('request.known', true), ''), ',')::uuid[], '{}') $$;

-- Somebody whom a school has let in, else the address: of all others anybody can make as many as they like.
create function app.sender() returns text language sql stable set search_path = '' as $$
  select '@' || coalesce((
    select app.keyed_hash(id::text) from unnest(app.known_here()) with ordinality known (id, place)
      where exists (select from public.students s join public.classes c on c.id = s.class_id where s.id = known.id and c.teacher_id is not null)
        or exists (select from public.profiles where id = known.id and role = 'teacher')
      order by place limit 1), nullif(current_setting('request.address', true), ''))
$$;

create or replace function app.limits(p_key text) returns table (place text, allowed integer, pause interval, is_proven boolean)
language sql stable set search_path = '' as $$
  select rule.place, rule.allowed, rule.pause, rule.is_proven
  from (select split_part(p_key, ':', 1) as kind, app.sender() as sender) asked,
  lateral (values
    -- Of somebody known.
    ('pin', p_key, 10, interval '1 hour', false),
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
-- more; whoever only wants to come into her class shares a few tries with all who do.
create or replace function app.check_pin(p_student uuid, p_teacher uuid, p_pin text) returns jsonb language plpgsql set search_path = '' as $$
declare kept text; key constant text := coalesce((
    select 'pin:' || id from unnest(p_student || app.known_here()) with ordinality known (id, place)
      where id = p_teacher or exists (
        select from public.students s join public.classes c on c.id = s.class_id where s.id = known.id and c.teacher_id = p_teacher)
      order by place limit 1),
    'new-pin:' || coalesce(p_teacher::text, app.keyed_hash(p_student::text)));
begin
  select hash into kept from app.teacher_pins where teacher_id = p_teacher;
  if p_teacher is not null and kept is null then return app.refusal('no_pin'); end if;
  return coalesce(app.wait_for(key), app.count_try(key, coalesce(kept = extensions.crypt(p_pin, kept), false)));
end $$;

-- A right code gets in on a device on which somebody of the family signed in before, whatever is tried on
-- others. Nobody can tell whose a wrong one was meant to be: it counts for all who are known there.
drop function public.fn_tuvo_cocuk_al(jsonb, uuid, text);
create function public.fn_tuvo_cocuk_al(p jsonb, p_user uuid) returns jsonb language plpgsql security definer set search_path = '' as $$
declare child app.tuvo_children; refused jsonb; found_student jsonb;
  own constant text := 'family-code:' || (app.known_here())[1] || ' ';
  families constant uuid[] := array(select distinct adult_id from app.tuvo_children
    where student_id = any (app.known_here()) or adult_id = any (app.known_here()) order by 1);
begin
  perform app.demand((select is_anonymous from auth.users where id = p_user));
  select * into child from app.tuvo_children where hash = app.keyed_hash(p ->> 'kod') for update;
  if child.adult_id = any (families) then
    refused := app.wait_for(own || child.adult_id);
  else
    if child.hash is null then
      perform coalesce(app.wait_for(key), app.count_try(key, false)) from (select own || unnest(families) as key) known;
    end if;
    refused := coalesce(app.wait_for('child-code:'), app.count_try('child-code:', child.hash is not null));
  end if;
  if refused is not null then
    return app.answer(jsonb_build_object('durum', 'hata', 'mesaj', case when refused ->> 'reason' = 'locked'
      then 'Çok fazla deneme. Biraz bekleyip tekrar dene.' else 'Öğrenci kodu doğrulanamadı.' end));
  end if;
  if child.student_id is null then
    child.student_id := app.new_tuvo_student(child.adult_id);
    update app.tuvo_children set student_id = child.student_id where hash = child.hash;
  end if;
  insert into app.student_logins values (p_user, child.student_id) on conflict (user_id) do update set student_id = excluded.student_id;
  select jsonb_build_object('student_id', s.id, 'student_code', s.student_code, 'class_id', c.id, 'class_name', c.name, 'level', c.level, 'region', c.region)
    into found_student from public.students s join public.classes c on c.id = s.class_id where s.id = child.student_id;
  return app.answer(jsonb_build_object('durum', 'tamam', 'veri', found_student));
end $$;
