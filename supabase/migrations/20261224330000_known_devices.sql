-- Whoever tries codes can come with any number of accounts, and from several addresses. So a try is
-- counted apart where somebody is known whom it concerns: nobody else can use those tries up. All others
-- share theirs, by where they come from; where something short could be found by many together, also in
-- total. No place has more than a twelfth of that: ten of them leave enough for everybody else.

-- Who signed in on the device last, where the server can prove it. Null on a hosted project.
create function app.known_here() returns uuid language sql stable set search_path = '' as
  $$ select nullif(current_setting('request.known', true), '')::uuid $$;

-- Somebody whom a school has let in: of all others anybody can make as many as they like.
create function app.is_of_a_class(p_id uuid) returns boolean language sql stable set search_path = '' as $$
  select exists (select from public.students s join public.classes c on c.id = s.class_id where s.id = p_id and c.teacher_id is not null)
    or exists (select from public.profiles where id = p_id and role = 'teacher')
$$;

create function app.sender() returns text language sql stable set search_path = '' as $$
  select '@' || case when app.is_of_a_class(app.known_here()) then app.keyed_hash(app.known_here()::text)
    else nullif(current_setting('request.address', true), '') end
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
create function app.is_hers(p_id uuid, p_teacher uuid) returns boolean language sql stable set search_path = '' as $$
  select p_id = p_teacher
    or exists (select from public.students s join public.classes c on c.id = s.class_id where s.id = p_id and c.teacher_id = p_teacher)
$$;

create or replace function app.check_pin(p_student uuid, p_teacher uuid, p_pin text) returns jsonb language plpgsql set search_path = '' as $$
declare kept text; key constant text := case
  when app.is_hers(p_student, p_teacher) then 'pin:' || p_student
  when app.is_hers(app.known_here(), p_teacher) then 'pin:' || app.known_here()
  else 'new-pin:' || coalesce(p_teacher::text, app.keyed_hash(p_student::text)) end;
begin
  select hash into kept from app.teacher_pins where teacher_id = p_teacher;
  if p_teacher is not null and kept is null then return app.refusal('no_pin'); end if;
  return coalesce(app.wait_for(key), app.count_try(key, coalesce(kept = extensions.crypt(p_pin, kept), false)));
end $$;

-- A right code gets in where somebody of the family signed in before, whatever others try. Nobody can
-- tell whose a wrong one was meant to be: it counts for both.
drop function public.fn_tuvo_cocuk_al(jsonb, uuid, text);
create function public.fn_tuvo_cocuk_al(p jsonb, p_user uuid) returns jsonb language plpgsql security definer set search_path = '' as $$
declare child app.tuvo_children; refused jsonb; found_student jsonb;
  family constant uuid := (select adult_id from app.tuvo_children where app.known_here() in (student_id, adult_id) limit 1);
  own_key constant text := 'family-code:' || family;
begin
  perform app.demand((select is_anonymous from auth.users where id = p_user));
  select * into child from app.tuvo_children where hash = app.keyed_hash(p ->> 'kod') for update;
  if child.adult_id = family then
    refused := app.wait_for(own_key);
  else
    if child.hash is null and family is not null then perform coalesce(app.wait_for(own_key), app.count_try(own_key, false)); end if;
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
