-- A lesson that nobody has ended is over on the next day: what was sent in it isn't offered any more.
drop policy see on public.activities;
create policy see on public.activities for select to authenticated
  using (sent_at > now() - interval '12 hours' and (class_id = (select app.my_class()) or class_id = any (array(select app.taught()))));
