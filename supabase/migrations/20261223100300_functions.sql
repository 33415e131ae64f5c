-- What the server functions forward to, with the caller's own token. Each answers {status, body}.

create function app.answer(p_body jsonb, p_status integer default 200) returns jsonb language sql immutable set search_path = '' as
  $$ select jsonb_build_object('status', p_status, 'body', p_body) $$;
create function app.failure(p_status integer, p_error text) returns jsonb language sql immutable set search_path = '' as
  $$ select app.answer(jsonb_build_object('error', p_error), p_status) $$;
-- A refused try as an answer: "locked" with its wait, else the given error.
create function app.refused_try(p_refusal jsonb, p_error text) returns jsonb language sql immutable set search_path = '' as $$
  select case when p_refusal ->> 'reason' = 'locked'
    then app.answer(jsonb_build_object('error', 'locked', 'retryAfterSeconds', p_refusal -> 'retry_after_seconds'), 429)
    else app.failure(400, p_error) end
$$;

create function app.is_anonymous() returns boolean language sql stable set search_path = '' as
  $$ select coalesce((auth.jwt() ->> 'is_anonymous')::boolean, false) $$;
create function app.as_uuid(p_text text) returns uuid language sql immutable set search_path = '' as
  $$ select case when p_text ~* '^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$' then p_text::uuid end $$;
create function app.as_locale(p_text text) returns text language sql immutable set search_path = '' as
  $$ select case when p_text = 'en' then 'en' else 'tr' end $$;

create function public.new_invite() returns text language plpgsql security definer set search_path = '' as $$
declare code constant text := app.random_code(10);
begin
  insert into app.invites values (app.keyed_hash(code), now() + interval '30 days');
  return code;
end $$;

create function public.fn_accept_invite(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare key constant text := 'invite:' || auth.uid(); code constant text := app.keyed_hash(app.clean_code(p ->> 'code')); refused jsonb;
begin
  if app.is_anonymous() then return app.failure(403, 'forbidden'); end if;
  if app.my_role() = 'teacher' then return app.answer('{}'); end if;
  if app.my_role() is not null then return app.failure(409, 'role_conflict'); end if;
  refused := app.wait_for(key);
  if refused is null then
    delete from app.invites where hash = code and expires_at > now();
    refused := app.count_try(key, found);
  end if;
  if refused is not null then return app.refused_try(refused, 'invalid_invite'); end if;
  insert into public.profiles (id, role, locale) values (auth.uid(), 'teacher', app.as_locale(p ->> 'locale'));
  return app.answer('{}');
end $$;

-- The child of a one-time code, which is used up by this; or why there is none.
create function app.use_parent_link(p_code text, out student uuid, out refused jsonb) language plpgsql set search_path = '' as $$
declare key constant text := 'link:' || auth.uid(); code constant text := app.keyed_hash(app.clean_code(p_code)); parent uuid;
begin
  refused := app.wait_for(key);
  if refused is null then
    select s.id, s.parent_id into student, parent from app.parent_links l join public.students s on s.id = l.student_id
      where l.hash = code and l.expires_at > now() for update of l, s;
    refused := app.count_try(key, found);
  end if;
  if refused is not null then refused := app.refused_try(refused, 'invalid_link');
  elsif parent <> auth.uid() then refused := app.failure(409, 'conflict');
  else delete from app.parent_links where hash = code;
  end if;
end $$;

create function public.fn_parent_signup(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare link record;
begin
  if app.is_anonymous() then return app.failure(403, 'forbidden'); end if;
  if app.my_role() = 'teacher' then return app.failure(409, 'role_conflict'); end if;
  if p ->> 'linkCode' <> '' then
    select * into link from app.use_parent_link(p ->> 'linkCode');
    if link.refused is not null then return link.refused; end if;
  else
    select null::uuid as student into link;
  end if;
  insert into public.profiles (id, role, locale) values (auth.uid(), 'parent', app.as_locale(p ->> 'locale')) on conflict do nothing;
  update public.students set parent_id = auth.uid() where id = link.student;
  -- Children who signed in with a code of this person's Tuvo account.
  update public.students s set parent_id = auth.uid() from app.tuvo_children t
    where t.student_id = s.id and t.adult_id = auth.uid() and s.parent_id is null;
  return app.answer('{}');
end $$;

create function public.fn_student_login(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare child record; refused jsonb; key text;
  -- So that an unknown student takes as long as a wrong card.
  nobody constant text := '$2a$08$IBjIHgVbkNILEhqZnKNknexSzcTVXpDc.l/qSAqwxlqnT01r/oxPO';
begin
  if not app.is_anonymous() then return app.failure(403, 'forbidden'); end if;
  select s.id as student_id, s.student_code, c.id as class_id, c.name as class_name, c.level, c.region, k.hash into child
    from public.classes c join public.students s on s.class_id = c.id left join app.cards k on k.student_id = s.id
    where c.join_code = app.clean_code(p ->> 'joinCode') and s.student_code = p ->> 'studentCode';
  key := 'card:' || coalesce(child.student_id::text, app.keyed_hash(app.clean_code(p ->> 'joinCode') || ' ' || (p ->> 'studentCode')));
  if key is null then return app.failure(400, 'invalid'); end if;
  refused := app.wait_for(key);
  if refused is null then
    refused := app.count_try(key, extensions.crypt(coalesce(app.clean_code(p ->> 'card'), ''), coalesce(child.hash, nobody)) is not distinct from child.hash);
  end if;
  if refused is not null then return app.refused_try(refused, 'invalid'); end if;
  insert into app.student_logins values (auth.uid(), child.student_id) on conflict (user_id) do update set student_id = excluded.student_id;
  return app.answer(to_jsonb(child) - 'hash');
end $$;

create function public.fn_issue_cards(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare wanted uuid[]; cards jsonb;
begin
  if jsonb_typeof(p -> 'studentIds') is distinct from 'array' or jsonb_array_length(p -> 'studentIds') > 200 then
    return app.failure(400, 'bad_request');
  end if;
  wanted := array(select distinct app.as_uuid(id) from jsonb_array_elements_text(p -> 'studentIds') id);
  if (select count(*) from public.students s where s.id = any (wanted) and app.teaches(s.class_id)) <> cardinality(wanted) then
    return app.failure(403, 'forbidden');
  end if;
  with drawn as materialized (
    select s.id, s.student_code, c.join_code, app.random_code(6) as card
    from public.students s join public.classes c on c.id = s.class_id where s.id = any (wanted)
  ), kept as (
    insert into app.cards select id, app.slow_hash(card) from drawn on conflict (student_id) do update set hash = excluded.hash
  ), unlocked as (
    delete from app.tries where key in (select 'card:' || id from drawn)
  )
  select coalesce(jsonb_agg(jsonb_build_object('student_id', id, 'student_code', student_code, 'join_code', join_code, 'card', card)
    order by student_code), '[]') into cards from drawn;
  return app.answer(jsonb_build_object('cards', cards));
end $$;

create function public.fn_parent_link(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.as_uuid(p ->> 'studentId'); code text; link record;
begin
  if p ->> 'action' = 'create' then
    if not app.teaches((select class_id from public.students where id = student)) then return app.failure(403, 'forbidden'); end if;
    code := app.random_code(8);
    insert into app.parent_links values (app.keyed_hash(code), student, now() + interval '7 days');
    return app.answer(jsonb_build_object('code', code));
  elsif p ->> 'action' = 'use' then
    if app.my_role() is distinct from 'parent' then return app.failure(403, 'forbidden'); end if;
    select * into link from app.use_parent_link(p ->> 'code');
    if link.refused is not null then return link.refused; end if;
    update public.students set parent_id = auth.uid() where id = link.student;
    return app.answer('{}');
  end if;
  return app.failure(400, 'bad_request');
end $$;

create function app.is_my_child(p_student uuid) returns boolean language sql stable security definer set search_path = '' as
  $$ select exists (select from public.students where id = p_student and parent_id = auth.uid()) $$;

create function public.fn_parent_consent(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.as_uuid(p ->> 'studentId'); given jsonb; whole jsonb;
begin
  if not app.is_my_child(student) then return app.failure(403, 'not_parent'); end if;
  if jsonb_typeof(p -> 'items') is distinct from 'object' or coalesce(char_length(p ->> 'textVersion') not between 1 and 40, true)
    or exists (select from jsonb_each(p -> 'items') where key !~ '^I([0-9]|10)$' or jsonb_typeof(value) <> 'boolean') then
    return app.failure(400, 'bad_request');
  end if;
  select jsonb_object_agg(key, jsonb_build_object('granted', value, 'at', now(), 'text_version', p ->> 'textVersion')) into given
    from jsonb_each(p -> 'items');
  update public.students set consents = consents || coalesce(given, '{}') where id = student returning consents into whole;
  return app.answer(jsonb_build_object('consents', whole));
end $$;

-- Numbered, as several pieces may be called the same; without what file systems refuse.
create function app.file_name(p_number bigint, p_title text) returns text language sql immutable set search_path = '' as $$
  select lpad(p_number::text, 3, '0') || '_' || coalesce(nullif(regexp_replace(trim(
    regexp_replace(p_title, '[[:cntrl:]\\/:*?"<>|]+', '', 'g')), '\s+', '-', 'g'), ''), 'parca') || '.kiremo.json'
$$;

-- The server makes the archive of this: everything kept about the child, and each piece as a file.
create function public.fn_export_my_data(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.as_uuid(p ->> 'studentId');
begin
  if not app.is_my_child(student) then return app.failure(403, 'not_parent'); end if;
  return (select app.answer(jsonb_build_object(
    'student', jsonb_build_object('student_code', s.student_code, 'created_at', s.created_at, 'consents', s.consents),
    'class', jsonb_build_object('name', c.name, 'level', c.level, 'region', c.region),
    'progress', (select to_jsonb(x) - 'student_id' from app.progress x where student_id = student),
    'homework', (select coalesce(jsonb_agg(to_jsonb(x) - '{id,student_id,class_id}'::text[] order by assigned_at), '[]') from public.homework x where student_id = student),
    'attendance', (select coalesce(jsonb_agg(on_date order by on_date), '[]') from public.attendance where student_id = student),
    'results', (select coalesce(jsonb_agg(jsonb_build_object('at', created_at, 'percents', payload -> 'percents') order by created_at), '[]') from public.activity_results where student_id = student),
    'tunes', (select coalesce(jsonb_agg(jsonb_build_object('at', created_at, 'week', week, 'notes', notes) order by created_at), '[]') from public.yol_besteleri where student_id = student),
    -- As text: "jsonb" would order the keys of a piece anew.
    'pieces', (select coalesce(jsonb_agg(jsonb_build_object('name', app.file_name(number, title), 'file', file::text) order by number), '[]')
      from (select row_number() over (order by updated_at, id) as number, title, file from app.piece_rows where student_id = student) numbered)
  )) from public.students s join public.classes c on c.id = s.class_id where s.id = student);
end $$;

create function public.fn_delete_child(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.as_uuid(p ->> 'studentId'); class uuid;
begin
  if not app.is_my_child(student) then return app.failure(403, 'not_parent'); end if;
  delete from auth.users where id in (select user_id from app.student_logins where student_id = student);
  delete from public.students where id = student returning class_id into class;
  delete from public.classes where id = class and teacher_id is null;
  delete from app.tries where key in ('pin:' || student, 'card:' || student);
  return app.answer('{}');
end $$;

-- The Tuvo sign-in. These act for others, so only the server itself may call them.

create function public.new_tuvo_code(p_user uuid, p_is_new boolean, p_challenge text, p_return_to text) returns text
language plpgsql security definer set search_path = '' as $$
declare code constant text := encode(extensions.gen_random_bytes(24), 'hex');
begin
  insert into app.tuvo_codes values (app.keyed_hash(code), p_user, p_is_new, p_challenge, p_return_to, now() + interval '5 minutes');
  return code;
end $$;

-- Each code is tried once, whatever comes of it.
create function public.fn_tuvo_giris_al(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare kept app.tuvo_codes; challenge text;
begin
  delete from app.tuvo_codes where hash = app.keyed_hash(p ->> 'kod') returning * into kept;
  challenge := translate(encode(extensions.digest(convert_to(coalesce(p ->> 'dogrulayici', ''), 'UTF8'), 'sha256'), 'base64'), '+/=', '-_');
  if kept.expires_at > now() and kept.challenge = challenge and kept.return_to = p ->> 'donus' and p ->> 'uyg' = 'ravelo' then
    return app.answer(jsonb_build_object('durum', 'tamam', 'veri', jsonb_build_object('user_id', kept.user_id, 'yeni', kept.is_new)));
  end if;
  return app.answer(jsonb_build_object('durum', 'hata', 'neden', 'durum_uyusmuyor'));
end $$;

-- A code for one more child of this adult, or a new one in place of a lost one.
create function public.new_tuvo_child(p_adult uuid, p_student uuid default null) returns text
language plpgsql security definer set search_path = '' as $$
declare code text;
begin
  loop
    code := lpad((('x' || encode(extensions.gen_random_bytes(6), 'hex'))::bit(48)::bigint % 100000000)::text, 8, '0');
    exit when not exists (select from app.tuvo_children where hash = app.keyed_hash(code));
  end loop;
  if p_student is null then
    insert into app.tuvo_children values (app.keyed_hash(code), p_adult);
  else
    update app.tuvo_children set hash = app.keyed_hash(code) where adult_id = p_adult and student_id = p_student;
    perform app.demand(found);
  end if;
  return code;
end $$;

create function public.tuvo_children_of(p_adult uuid) returns table (student_id uuid, student_code text)
language sql stable security definer set search_path = '' as $$
  select s.id, s.student_code from app.tuvo_children t join public.students s on s.id = t.student_id where t.adult_id = p_adult order by s.student_code
$$;

create function app.new_tuvo_student(p_adult uuid) returns uuid language sql volatile set search_path = '' as $$
  insert into public.students (class_id, student_code, parent_id)
    values (app.open_home_class(), 'TVO_' || app.random_code(6), (select id from public.profiles where id = p_adult and role = 'parent'))
    returning id
$$;

-- Tries are counted by address, as each comes from a new account.
create function public.fn_tuvo_cocuk_al(p jsonb, p_user uuid, p_address text) returns jsonb
language plpgsql security definer set search_path = '' as $$
declare child app.tuvo_children; key constant text := 'child-code:' || p_address; refused jsonb; found_student jsonb;
begin
  perform app.demand((select is_anonymous from auth.users where id = p_user));
  refused := app.wait_for(key);
  if refused is null then
    select * into child from app.tuvo_children where hash = app.keyed_hash(p ->> 'kod') for update;
    refused := app.count_try(key, found);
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

-- To be run once a day.
create function public.tidy() returns void language sql security definer set search_path = '' as $$
  delete from auth.users u where is_anonymous and created_at < now() - interval '1 day'
    and not exists (select from app.student_logins where user_id = u.id);
  delete from app.invites where expires_at < now();
  delete from app.parent_links where expires_at < now();
  delete from app.tuvo_codes where expires_at < now();
  delete from app.tries where last_at < now() - interval '2 days';
$$;

revoke execute on all functions in schema public from public, anon, authenticated;
grant execute on function
  public.has_teacher_pin, public.set_teacher_pin, public.assign_homework, public.mark_attendance, public.complete_homework,
  public.assign_homework_pin, public.mark_attendance_pin, public.link_student_pin, public.add_student_by_tuvo_code,
  public.release_student, public.release_child, public.my_children_placements, public.yol_progress_merge,
  public.fn_accept_invite, public.fn_parent_signup, public.fn_student_login, public.fn_issue_cards, public.fn_parent_link,
  public.fn_parent_consent, public.fn_export_my_data, public.fn_delete_child
  to authenticated;
revoke execute on all functions in schema app from public;
grant execute on function app.my_student, app.my_class, app.my_role, app.taught, app.seen_students, app.is_open to authenticated;
