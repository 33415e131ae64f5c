-- Announces changed rows to the server, which tells those who may see them. The hosted service does
-- this by itself, with the publication. Run at every start.

create or replace function app.announce() returns trigger language plpgsql set search_path = '' as $$
begin
  perform pg_notify('changes', json_build_array(tg_table_name, tg_op, new.id)::text);
  return null;
end $$;

create or replace trigger announce after insert or update on public.activities for each row execute function app.announce();
create or replace trigger announce after insert on public.activity_results for each row execute function app.announce();

create or replace function app.announce_end() returns trigger language plpgsql set search_path = '' as $$
begin
  perform pg_notify('changes', json_build_array('sessions', tg_op, old.id)::text);
  return null;
end $$;
create or replace trigger announce after delete on auth.sessions for each row execute function app.announce_end();

-- Who of these accounts may see a row of this class, or of this student in it: asked once a change,
-- not once a listener. It says the same as the row rights.
create or replace function app.readers(p_class uuid, p_student uuid, p_listeners uuid[]) returns uuid[]
language sql stable security definer set search_path = '' as $$
  select array(
    select teacher_id from public.classes where id = p_class and teacher_id = any (p_listeners)
    union all
    select l.user_id from app.student_logins l join public.students s on s.id = l.student_id
      where l.user_id = any (p_listeners) and case when p_student is null then s.class_id = p_class else s.id = p_student end)
$$;
revoke execute on function app.announce, app.announce_end, app.readers from public;
