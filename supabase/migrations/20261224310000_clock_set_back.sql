-- A laptop whose clock was ahead, or starts anew in a past year, must not keep a class out until then.
create or replace function app.fails_now(p_try app.tries, p_pause interval) returns real language sql stable set search_path = '' as
  $$ select greatest(0, p_try.fails - greatest(0, extract(epoch from now() - p_try.last_at)) / extract(epoch from p_pause))::real $$;
