-- Of a deleted child stays for a year that its sign-ins are over, by numbers that only its tablets know:
-- they must not tell it that its things wait there.
create table app.deleted_sessions (id uuid primary key, deleted_at timestamptz not null default now());

create or replace function public.fn_delete_child(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare student constant uuid := app.as_uuid(p ->> 'studentId'); class uuid;
begin
  if not app.is_my_child(student) then return app.failure(403, 'not_parent'); end if;
  insert into app.deleted_sessions (id)
    select s.id from auth.sessions s join app.student_logins l on l.user_id = s.user_id where l.student_id = student;
  delete from auth.users where id in (select user_id from app.student_logins where student_id = student);
  delete from public.students where id = student returning class_id into class;
  delete from public.classes where id = class and teacher_id is null;
  delete from app.tries where key in ('pin:' || student, 'card:' || student);
  return app.answer('{}');
end $$;

create or replace function public.tidy() returns void language sql security definer set search_path = '' as $$
  delete from auth.users u where is_anonymous and created_at < now() - interval '1 day'
    and not exists (select from app.student_logins where user_id = u.id);
  delete from app.invites where expires_at < now();
  delete from app.parent_links where expires_at < now();
  delete from app.tuvo_codes where expires_at < now();
  delete from app.tries where last_at < now() - interval '2 days';
  delete from app.deleted_sessions where deleted_at < now() - interval '1 year';
  update public.activities set closed_at = now() where closed_at is null and sent_at <= now() - interval '12 hours';
$$;
