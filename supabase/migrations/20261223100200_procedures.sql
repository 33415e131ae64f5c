-- A refusal is an answer: raising an exception would take the counted try back.
create function app.refusal(p_reason text, p_wait interval default null) returns jsonb language sql immutable set search_path = '' as $$
  select jsonb_strip_nulls(jsonb_build_object('ok', false, 'reason', p_reason,
    'retry_after_seconds', ceil(extract(epoch from p_wait))::integer))
$$;

-- Limited tries: the fifth failure locks for 10 minutes, the tenth for 20, and so on to a day.
-- Used as coalesce(app.wait_for(key), app.count_try(key, is_right)).
create function app.wait_for(p_key text) returns jsonb language plpgsql security definer set search_path = '' as $$
declare found_try app.tries;
begin
  -- Holds the row, so that tries at the same moment are counted one after the other.
  insert into app.tries as known (key) values (p_key) on conflict (key) do update set key = known.key returning * into found_try;
  return case when found_try.locked_until > now() then app.refusal('locked', found_try.locked_until - now()) end;
end $$;
create function app.count_try(p_key text, p_is_right boolean) returns jsonb language plpgsql security definer set search_path = '' as $$
begin
  if p_is_right then delete from app.tries where key = p_key; return null; end if;
  update app.tries set fails = fails + 1, last_at = now(), locked_until = case when (fails + 1) % 5 = 0
    then now() + least(interval '10 minutes' * 2 ^ least((fails + 1) / 5 - 1, 10), interval '1 day') end where key = p_key;
  return app.refusal('invalid');
end $$;

create function app.demand(p_is_allowed boolean) returns void language plpgsql set search_path = '' as $$
begin
  if p_is_allowed is not true then raise exception 'not allowed' using errcode = '42501'; end if;
end $$;

create function app.teaches(p_class uuid) returns boolean language sql stable security definer set search_path = '' as
  $$ select exists (select from public.classes where id = p_class and teacher_id = auth.uid()) $$;

-- For long random codes. PINs and cards are short, so those get a slow hash.
create function app.keyed_hash(p_text text) returns text language sql stable security definer set search_path = '' as
  $$ select encode(extensions.hmac(convert_to(p_text, 'UTF8'), hash_key, 'sha256'), 'hex') from app.settings $$;
create function app.slow_hash(p_text text) returns text language sql volatile set search_path = '' as
  $$ select extensions.crypt(p_text, extensions.gen_salt('bf', 8)) $$;

-- Letters that nobody confuses. Bytes from 248 on are drawn again: every letter is as likely.
create function app.random_code(p_length integer) returns text language plpgsql volatile set search_path = '' as $$
declare letters constant text := 'ABCDEFGHJKMNPQRSTUVWXYZ23456789'; code text := ''; drawn integer;
begin
  while length(code) < p_length loop
    drawn := get_byte(extensions.gen_random_bytes(1), 0);
    if drawn < 248 then code := code || substr(letters, drawn % 31 + 1, 1); end if;
  end loop;
  return code;
end $$;
create function app.clean_code(p_code text) returns text language sql immutable set search_path = '' as
  $$ select upper(regexp_replace(p_code, '[[:space:]-]', '', 'g') collate "C") $$;

create function app.today() returns date language sql stable set search_path = '' as
  $$ select (now() at time zone time_zone)::date from app.settings $$;

create function app.give_homework(p_class uuid, p_students uuid[], p_week integer, p_note text, p_due date) returns integer
language sql volatile set search_path = '' as $$
  with given as (
    insert into public.homework (student_id, class_id, week, note, due_on)
      select id, class_id, p_week, nullif(trim(p_note), ''), p_due from public.students
      where class_id = p_class and (p_students is null or id = any (p_students))
    on conflict (student_id, week) where done_at is null
      do update set class_id = excluded.class_id, note = excluded.note, due_on = excluded.due_on, assigned_at = excluded.assigned_at
    returning 1)
  select count(*)::integer from given
$$;

create function app.open_home_class() returns uuid language sql volatile set search_path = '' as
  $$ insert into public.classes (name) values ('Ravelo') returning id $$;

-- A home class ends when its child leaves it.
create function app.move_student(p_student uuid, p_class uuid) returns void language plpgsql set search_path = '' as $$
declare left_class uuid;
begin
  select class_id into left_class from public.students where id = p_student for update;
  update public.students set class_id = p_class where id = p_student;
  delete from public.classes where id = left_class and teacher_id is null and id <> p_class;
end $$;

-- Only from a home class: a child never changes from one teacher to another without being released.
create function app.take_in(p_student uuid, p_class uuid) returns jsonb language plpgsql set search_path = '' as $$
declare child public.students; is_at_home boolean;
begin
  select * into child from public.students where id = p_student for update;
  select teacher_id is null into is_at_home from public.classes where id = child.class_id;
  if child.class_id <> p_class and not is_at_home then return app.refusal('in_other_class'); end if;
  if is_at_home then perform app.move_student(p_student, p_class); end if;
  return jsonb_build_object('ok', true, 'status', case when is_at_home then 'added' else 'already_yours' end,
    'student_id', child.id, 'student_code', child.student_code);
end $$;

create function app.send_home(p_student uuid) returns jsonb language plpgsql set search_path = '' as $$
declare child record;
begin
  select s.student_code, c.teacher_id into child from public.students s join public.classes c on c.id = s.class_id where s.id = p_student for update of s;
  if child.student_code not like 'TVO\_%' then return app.refusal('not_tuvo'); end if;
  if child.teacher_id is not null then perform app.move_student(p_student, app.open_home_class()); end if;
  return jsonb_build_object('ok', true);
end $$;

-- What a teacher types on a child's tablet. Answers null when the PIN is hers.
create function app.check_pin(p_student uuid, p_teacher uuid, p_pin text) returns jsonb language plpgsql set search_path = '' as $$
declare kept text; key constant text := 'pin:' || p_student;
begin
  select hash into kept from app.teacher_pins where teacher_id = p_teacher;
  if p_teacher is not null and kept is null then return app.refusal('no_pin'); end if;
  return coalesce(app.wait_for(key), app.count_try(key, coalesce(kept = extensions.crypt(p_pin, kept), false)));
end $$;

create function public.has_teacher_pin() returns boolean language sql stable security definer set search_path = '' as
  $$ select exists (select from app.teacher_pins where teacher_id = auth.uid()) $$;

create function public.set_teacher_pin(p_pin text) returns void language plpgsql security definer set search_path = '' as $$
begin
  perform app.demand(app.my_role() = 'teacher');
  if p_pin is null or p_pin !~ '^[0-9]{4,6}$' then raise exception 'a PIN has 4 to 6 digits' using errcode = '22023'; end if;
  insert into app.teacher_pins values (auth.uid(), app.slow_hash(p_pin)) on conflict (teacher_id) do update set hash = excluded.hash;
end $$;

create function public.assign_homework(p_class uuid, p_students uuid[], p_week integer, p_note text, p_due date) returns jsonb
language plpgsql security definer set search_path = '' as $$
begin
  perform app.demand(app.teaches(p_class));
  return jsonb_build_object('count', app.give_homework(p_class, p_students, p_week, p_note, p_due));
end $$;

create function public.mark_attendance(p_class uuid, p_student uuid, p_date date, p_present boolean) returns void
language plpgsql security definer set search_path = '' as $$
begin
  perform app.demand(app.teaches(p_class) and exists (select from public.students where id = p_student and class_id = p_class));
  if p_present then
    insert into public.attendance (class_id, on_date, student_id) values (p_class, p_date, p_student) on conflict do nothing;
  else
    delete from public.attendance where class_id = p_class and on_date = p_date and student_id = p_student;
  end if;
end $$;

create function public.complete_homework(p_week integer) returns void language sql security definer set search_path = '' as
  $$ update public.homework set done_at = clock_timestamp() where student_id = app.my_student() and week = p_week and done_at is null $$;

create function public.assign_homework_pin(p_pin text, p_week integer, p_note text) returns jsonb
language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.my_student(); class constant uuid := app.my_class(); teacher uuid; refused jsonb;
begin
  if student is null then return app.refusal('not_student'); end if;
  if coalesce(p_pin !~ '^[0-9]{4,6}$' or p_week not between 1 and 16 or char_length(coalesce(p_note, '')) > 200, true) then
    return app.refusal('bad_request');
  end if;
  select teacher_id into teacher from public.classes where id = class;
  if teacher is null then return app.refusal('no_teacher'); end if;
  refused := app.check_pin(student, teacher, p_pin);
  if refused is not null then return refused; end if;
  perform app.give_homework(class, array[student], p_week, p_note, null);
  return jsonb_build_object('ok', true);
end $$;

create function public.mark_attendance_pin(p_pin text) returns jsonb language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.my_student(); class constant uuid := app.my_class(); teacher uuid; refused jsonb;
begin
  if student is null then return app.refusal('not_student'); end if;
  if coalesce(p_pin !~ '^[0-9]{4,6}$', true) then return app.refusal('bad_request'); end if;
  select teacher_id into teacher from public.classes where id = class;
  if teacher is null then return app.refusal('no_teacher'); end if;
  refused := app.check_pin(student, teacher, p_pin);
  if refused is not null then return refused; end if;
  insert into public.attendance (class_id, on_date, student_id) values (class, app.today(), student) on conflict do nothing;
  return jsonb_build_object('ok', true);
end $$;

-- An unknown class code counts as a wrong PIN: neither can be guessed alone.
create function public.link_student_pin(p_join_code text, p_pin text) returns jsonb language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.my_student(); class public.classes; refused jsonb;
begin
  if student is null then return app.refusal('not_student'); end if;
  if coalesce(p_pin !~ '^[0-9]{4,6}$', true) then return app.refusal('bad_request'); end if;
  select * into class from public.classes where join_code = app.clean_code(p_join_code);
  refused := app.check_pin(student, class.teacher_id, p_pin);
  return coalesce(refused, app.take_in(student, class.id));
end $$;

create function public.add_student_by_tuvo_code(p_class uuid, p_code text) returns jsonb
language plpgsql security definer set search_path = '' as $$
declare student uuid; refused jsonb; key constant text := 'tuvo-code:' || auth.uid();
begin
  perform app.demand(app.teaches(p_class));
  if coalesce(p_code !~ '^[0-9]{8}$', true) then return app.refusal('bad_code'); end if;
  select student_id into student from app.tuvo_children where hash = app.keyed_hash(p_code);
  refused := coalesce(app.wait_for(key), app.count_try(key, student is not null));
  if refused ->> 'reason' = 'invalid' then return app.refusal('not_found'); end if;
  return coalesce(refused, app.take_in(student, p_class));
end $$;

create function public.release_student(p_student uuid) returns jsonb language plpgsql security definer set search_path = '' as $$
begin
  perform app.demand(app.teaches((select class_id from public.students where id = p_student)));
  return app.send_home(p_student);
end $$;

create function public.release_child(p_student uuid) returns jsonb language plpgsql security definer set search_path = '' as $$
begin
  perform app.demand(exists (select from public.students where id = p_student and parent_id = auth.uid()));
  return app.send_home(p_student);
end $$;

create function public.my_children_placements() returns table (student_id uuid, in_class boolean, class_name text, tuvo boolean)
language sql stable security definer set search_path = '' as $$
  select s.id, c.teacher_id is not null, case when c.teacher_id is not null then c.name end, s.student_code like 'TVO\_%'
  from public.students s join public.classes c on c.id = s.class_id where s.parent_id = auth.uid() order by s.student_code
$$;

-- Only ever grows, or leaves "pending" for good: tablets may speak in any order, and finished
-- homework never returns.
create function public.yol_progress_merge(p_completed integer[], p_pending integer[]) returns jsonb
language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.my_student(); known app.progress;
begin
  perform app.demand(student is not null);
  insert into app.progress as kept (student_id) values (student) on conflict (student_id) do update set student_id = kept.student_id returning * into known;
  known.completed := array(select distinct week from unnest(known.completed || p_completed) week where week between 1 and 16 order by week);
  known.done := array(select distinct week from unnest(known.done || array(select unnest(p_completed) except select unnest(p_pending))) week
    where week between 1 and 16 order by week);
  known.pending := array(select distinct week from unnest(known.pending || p_pending) week
    where week = any (known.completed) and week <> all (known.done) order by week);
  update app.progress set completed = known.completed, pending = known.pending, done = known.done where student_id = student;
  return jsonb_build_object('completed', known.completed, 'pending', known.pending);
end $$;
