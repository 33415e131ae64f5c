-- Children are offered what belongs to the lesson of the day. Its teacher still finds the answers of earlier ones.
drop policy see on public.activities;
create policy see on public.activities for select to authenticated using (
  class_id = (select app.my_class()) and sent_at > now() - interval '12 hours'
  or class_id = any (array(select app.taught())) and (closed_at is not null or sent_at > now() - interval '12 hours'));

create or replace function public.tidy() returns void language sql security definer set search_path = '' as $$
  delete from auth.users u where is_anonymous and created_at < now() - interval '1 day'
    and not exists (select from app.student_logins where user_id = u.id);
  delete from app.invites where expires_at < now();
  delete from app.parent_links where expires_at < now();
  delete from app.tuvo_codes where expires_at < now();
  delete from app.tries where last_at < now() - interval '2 days';
  update public.activities set closed_at = now() where closed_at is null and sent_at <= now() - interval '12 hours';
$$;
