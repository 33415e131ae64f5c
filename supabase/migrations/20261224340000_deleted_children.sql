-- Of a deleted child stays for a year that its sign-ins are over, by numbers that only its tablets know:
-- they must not tell it that its things wait there.
create table app.deleted_sessions (id uuid primary key, deleted_at timestamptz not null default now());

create or replace function public.fn_delete_child(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.as_uuid(p ->> 'studentId'); class uuid;
begin
  if not app.is_my_child(student) then return app.failure(403, 'not_parent'); end if;
  delete from app.deleted_sessions where deleted_at < now() - interval '1 year';
  insert into app.deleted_sessions (id)
    select s.id from auth.sessions s join app.student_logins l on l.user_id = s.user_id where l.student_id = student;
  delete from auth.users where id in (select user_id from app.student_logins where student_id = student);
  delete from public.students where id = student returning class_id into class;
  delete from public.classes where id = class and teacher_id is null;
  delete from app.tries where key in ('pin:' || student, 'card:' || student);
  return app.answer('{}');
end $$;
