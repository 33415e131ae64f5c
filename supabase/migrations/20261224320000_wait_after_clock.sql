-- Whoever was locked out when the clock was set back waits no longer than before: the pause begins anew.
create or replace function app.wait_for(p_key text) returns jsonb language plpgsql security definer set search_path = '' as $$
declare wait interval;
begin
  -- Holds the rows, always in the same order, so that tries at the same moment are counted one after the other.
  insert into app.tries as known (key) select place from app.limits(p_key) order by place
    on conflict (key) do update set last_at = least(known.last_at, now());
  select max((app.fails_now(known, pause) + 1 - allowed) * pause) into wait
    from app.limits(p_key) join app.tries known on known.key = place;
  return case when wait > interval '0' then app.refusal('locked', wait) end;
end $$;
