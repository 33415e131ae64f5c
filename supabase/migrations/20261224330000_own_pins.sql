-- Anybody can make children of a Tuvo account, and would get new tries for a teacher's PIN with each: so
-- these are counted by device, too. On her own device a teacher gets in whoever else tries her password.
create or replace function app.limits(p_key text) returns table (place text, allowed integer, pause interval, is_proven boolean)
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
    ('pin', 'pin' || sender, 60, interval '10 minutes', false),
    ('password', p_key || sender, 20, interval '5 minutes', true),
    ('password', case when sender like '@adult-%' then null else p_key end, 200, interval '1 minute', true)
  ) rule (kind, place, allowed, pause, is_proven)
  where rule.kind = asked.kind and rule.place is not null
$$;
