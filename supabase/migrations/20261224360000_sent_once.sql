-- A desk that got no answer sends the same again: by its id it is known.
grant insert (id) on public.activities to authenticated;
