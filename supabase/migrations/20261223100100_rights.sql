-- Who asks. With the owner's rights, so that row rights never call each other in circles.
create function app.my_student() returns uuid language sql stable security definer set search_path = '' as
  $$ select student_id from app.student_logins where user_id = auth.uid() $$;
create function app.my_class() returns uuid language sql stable security definer set search_path = '' as
  $$ select s.class_id from app.student_logins l join public.students s on s.id = l.student_id where l.user_id = auth.uid() $$;
create function app.my_role() returns text language sql stable security definer set search_path = '' as
  $$ select role from public.profiles where id = auth.uid() $$;
create function app.taught() returns setof uuid language sql stable security definer set search_path = '' as
  $$ select id from public.classes where teacher_id = auth.uid() $$;
create function app.seen_students() returns setof uuid language sql stable security definer set search_path = '' as $$
  select student_id from app.student_logins where user_id = auth.uid()
  union all select id from public.students where parent_id = auth.uid()
  union all select s.id from public.classes c join public.students s on s.class_id = c.id where c.teacher_id = auth.uid()
$$;
create function app.is_open(p_activity uuid) returns boolean language sql stable security definer set search_path = '' as
  $$ select exists (select from public.activities where id = p_activity and closed_at is null) $$;

-- For whoever asks, one id names one piece: own pieces keep theirs, others get the owner in front.
create view public.pieces with (security_invoker = true) as
  select case when owner in ((select auth.uid()), (select app.my_student())) then id else owner::text || '/' || id end as id,
         student_id, profile_id, title, file, editor, updated_at, revision from app.piece_rows;

create function app.write_piece() returns trigger language plpgsql set search_path = '' as $$
declare written app.piece_rows;
begin
  if tg_op = 'INSERT' then
    insert into app.piece_rows (id, student_id, profile_id, title, file, editor)
      values (new.id, new.student_id, new.profile_id, new.title, new.file, new.editor) returning * into written;
  elsif tg_op = 'UPDATE' then
    update app.piece_rows p set title = new.title, file = new.file, editor = new.editor, revision = nextval('app.revisions'), updated_at = now()
      where p.owner = coalesce(old.student_id, old.profile_id) and p.id = old.id and p.revision = old.revision returning * into written;
    if not found then return null; end if;
  else
    delete from app.piece_rows p where p.owner = coalesce(old.student_id, old.profile_id) and p.id = old.id;
    return case when found then old end;
  end if;
  new.revision := written.revision;
  new.updated_at := written.updated_at;
  return new;
end $$;
create trigger write_piece instead of insert or update or delete on public.pieces
  for each row execute function app.write_piece();

-- A teacher's whole list of results fails when one is malformed, so none is let in.
create function app.are_percents(p_value json) returns boolean language sql immutable set search_path = '' as $$
  select case when json_typeof(p_value) = 'array' then
    json_array_length(p_value) between 1 and 12
    and not exists (select from json_array_elements(p_value) entry where entry::text !~ '^(null|100|[1-9]?[0-9])$')
  else false end
$$;

-- The class is written down for the row rights; the child's code is the server's, not the sender's.
create function app.fill_result() returns trigger language plpgsql security definer set search_path = '' as $$
begin
  if not coalesce(app.are_percents(new.payload -> 'percents'), false) then
    raise exception 'percents: 1 to 12 whole numbers from 0 to 100, or null' using errcode = '23514';
  end if;
  select class_id into new.class_id from public.activities where id = new.activity_id;
  new.payload := json_build_object(
    'studentCode', (select student_code from public.students where id = new.student_id),
    'percents', new.payload -> 'percents');
  return new;
end $$;
create trigger fill_result before insert on public.activity_results for each row execute function app.fill_result();

-- The hosted service opens every new table to everybody: first nothing for anybody.
revoke all on all tables in schema public from public, anon, authenticated;
grant select on public.profiles, public.classes, public.students, public.activities, public.activity_results, public.homework, public.attendance to authenticated;
grant insert (teacher_id, name, join_code, level, region), update (archived_at) on public.classes to authenticated;
grant insert (class_id, student_code) on public.students to authenticated;
grant insert (class_id, kind, payload), update (closed_at) on public.activities to authenticated;
grant insert (activity_id, student_id, payload) on public.activity_results to authenticated;
grant insert (student_id, week, notes) on public.yol_besteleri to authenticated;
grant usage on schema app to authenticated;
grant select, insert, update, delete on public.pieces, app.piece_rows to authenticated;
grant usage on sequence app.revisions to authenticated;

do $$
declare found regclass;
begin
  for found in select c.oid from pg_class c where c.relkind = 'r' and c.relnamespace in ('public'::regnamespace, 'app'::regnamespace) loop
    execute format('alter table %s enable row level security', found);
  end loop;
end $$;

-- Columns of the row itself against values computed once a request: the rows are then found by an index.
create policy see on public.profiles for select to authenticated using (id = (select auth.uid()));

create policy see on public.classes for select to authenticated
  using (teacher_id = (select auth.uid()) or id = (select app.my_class()));
create policy open on public.classes for insert to authenticated
  with check (teacher_id = (select auth.uid()) and (select app.my_role()) = 'teacher');
create policy archive on public.classes for update to authenticated using (teacher_id = (select auth.uid()));

create policy see on public.students for select to authenticated
  using (id = (select app.my_student()) or parent_id = (select auth.uid()) or class_id = any (array(select app.taught())));
-- Codes with this beginning are given to children of Tuvo accounts, who can be released from a class.
create policy add on public.students for insert to authenticated
  with check (class_id = any (array(select app.taught())) and student_code not like 'TVO\_%');

create policy see on public.activities for select to authenticated
  using (class_id = (select app.my_class()) or class_id = any (array(select app.taught())));
create policy send on public.activities for insert to authenticated with check (class_id = any (array(select app.taught())));
create policy close on public.activities for update to authenticated using (class_id = any (array(select app.taught())));

create policy see on public.activity_results for select to authenticated
  using (student_id = (select app.my_student()) or class_id = any (array(select app.taught())));
create policy send on public.activity_results for insert to authenticated
  with check (student_id = (select app.my_student()) and class_id = (select app.my_class()) and app.is_open(activity_id));

create policy see on public.homework for select to authenticated
  using (student_id = (select app.my_student()) or class_id = any (array(select app.taught())));
create policy see on public.attendance for select to authenticated using (class_id = any (array(select app.taught())));
create policy add on public.yol_besteleri for insert to authenticated with check (student_id = (select app.my_student()));

create policy see on app.piece_rows for select to authenticated
  using (profile_id = (select auth.uid()) or student_id = any (array(select app.seen_students())));
create policy own on app.piece_rows for all to authenticated
  using (profile_id = (select auth.uid()) or student_id = (select app.my_student()))
  with check ((profile_id = (select auth.uid()) and (select app.my_role()) = 'teacher') or student_id = (select app.my_student()));

revoke execute on all functions in schema app from public;
grant execute on function app.my_student, app.my_class, app.my_role, app.taught, app.seen_students, app.is_open to authenticated;

-- Live lessons hear of these.
alter publication supabase_realtime add table public.activities, public.activity_results;
