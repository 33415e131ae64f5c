-- Wrong codes are counted by where they come from, so that nobody can lock others out. A class often
-- shares one address: long codes leave it room for many mistakes. What is short allows fewer, also in total.
alter table app.tries drop column locked_until, alter column fails type real;
drop table if exists auth.failures;

-- At each place so many failures are allowed at once, and later one more after each pause. A success
-- clears only what it proves: with a code of one's own nobody may go on guessing those of others.
create function app.limits(p_key text) returns table (place text, allowed integer, pause interval, is_proven boolean)
language sql stable set search_path = '' as $$
  select rule.place, rule.allowed, rule.pause, rule.is_proven
  from (select split_part(p_key, ':', 1) as kind, '@' || nullif(current_setting('request.address', true), '') as sender) asked,
  lateral (values
    ('card', coalesce('card' || sender, p_key), 200, interval '5 seconds', sender is null),
    ('link', coalesce('link' || sender, p_key), 200, interval '5 seconds', false),
    ('invite', coalesce('invite' || sender, p_key), 200, interval '5 seconds', false),
    ('child-code', p_key, 100, interval '5 minutes', false),
    ('child-code', 'child-code', 1000, interval '1 minute', false),
    ('tuvo-code', p_key, 30, interval '10 minutes', false),
    ('pin', p_key, 10, interval '1 hour', false),
    ('password', p_key || sender, 20, interval '5 minutes', true),
    ('password', p_key, 200, interval '1 minute', true)
  ) rule (kind, place, allowed, pause, is_proven)
  where rule.kind = asked.kind and rule.place is not null
$$;

-- What time has left of the failures.
create function app.fails_now(p_try app.tries, p_pause interval) returns real language sql stable set search_path = '' as
  $$ select greatest(0, p_try.fails - extract(epoch from now() - p_try.last_at) / extract(epoch from p_pause))::real $$;

create or replace function app.wait_for(p_key text) returns jsonb language plpgsql security definer set search_path = '' as $$
declare wait interval;
begin
  -- Holds the rows, always in the same order, so that tries at the same moment are counted one after the other.
  insert into app.tries as known (key) select place from app.limits(p_key) order by place on conflict (key) do update set key = known.key;
  select max((app.fails_now(known, pause) + 1 - allowed) * pause) into wait
    from app.limits(p_key) join app.tries known on known.key = place;
  return case when wait > interval '0' then app.refusal('locked', wait) end;
end $$;

create or replace function app.count_try(p_key text, p_is_right boolean) returns jsonb language plpgsql security definer set search_path = '' as $$
begin
  if p_is_right then
    delete from app.tries where key in (select place from app.limits(p_key) where is_proven);
    return null;
  end if;
  update app.tries known set fails = app.fails_now(known, pause) + 1, last_at = now() from app.limits(p_key) where known.key = place;
  return app.refusal('invalid');
end $$;
