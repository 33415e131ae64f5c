-- A card holds until its child has signed in with a newer one. That ends the older ones and the
-- sign-ins made with them: so a lost card does no harm, and cards for one new child leave those of all
-- others as they are.
alter table app.cards drop constraint cards_pkey;
alter table app.cards add column id bigint generated always as identity primary key;
create index on app.cards (student_id);

-- Null for a child who came with a Tuvo account. Until now a child had one card at a time.
alter table app.student_logins add column card_id bigint;
update app.student_logins l set card_id = k.id from app.cards k
  where k.student_id = l.student_id and not exists (select from app.tuvo_children t where t.student_id = l.student_id);

-- Copied by a child: "0" and "O", "1" and "I" look alike, and class codes hold only the letters.
create function app.copied_code(p_code text) returns text language sql immutable set search_path = '' as
  $$ select translate(app.clean_code(p_code), '01', 'OI') $$;

-- All cards of a child share one salt: a try then costs one slow hash, however many there are.
create function app.card_hash(p_student uuid, p_card text) returns text language sql volatile set search_path = '' as $$
  select extensions.crypt(p_card, coalesce((select hash from app.cards where student_id = p_student limit 1), extensions.gen_salt('bf', 8)))
$$;

create or replace function public.fn_student_login(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare child record; typed constant text := p ->> 'studentCode'; given text; used bigint; refused jsonb; key text;
begin
  if not app.is_anonymous() then return app.failure(403, 'forbidden'); end if;
  -- Of several codes that look alike the one that was typed letter for letter, else the nearest.
  select s.id as student_id, s.student_code, c.id as class_id, c.name as class_name, c.level, c.region into child
    from public.classes c join public.students s on s.class_id = c.id
    where c.join_code = app.copied_code(p ->> 'joinCode') and app.copied_code(s.student_code) = app.copied_code(typed)
    order by s.student_code = typed desc, app.clean_code(s.student_code) = app.clean_code(typed) desc, s.student_code limit 1;
  key := 'card:' || coalesce(child.student_id::text, app.keyed_hash(app.copied_code(p ->> 'joinCode') || ' ' || typed));
  if key is null then return app.failure(400, 'invalid'); end if;
  refused := app.wait_for(key);
  if refused is null then
    -- For an unknown student, too: so that it takes as long as a wrong card.
    given := app.card_hash(child.student_id, coalesce(app.clean_code(p ->> 'card'), ''));
    select id into used from app.cards where student_id = child.student_id and hash = given;
    refused := app.count_try(key, used is not null);
  end if;
  if refused is not null then return app.refused_try(refused, 'invalid'); end if;
  insert into app.student_logins values (auth.uid(), child.student_id, used)
    on conflict (user_id) do update set student_id = excluded.student_id, card_id = excluded.card_id;
  delete from auth.users where id in (select user_id from app.student_logins where student_id = child.student_id and card_id < used);
  delete from app.cards where student_id = child.student_id and id < used;
  return app.answer(to_jsonb(child));
end $$;

create or replace function public.fn_issue_cards(p jsonb) returns jsonb language plpgsql security definer set search_path = '' as $$
declare wanted uuid[]; cards jsonb;
begin
  if jsonb_typeof(p -> 'studentIds') is distinct from 'array' or jsonb_array_length(p -> 'studentIds') > 200 then
    return app.failure(400, 'bad_request');
  end if;
  wanted := array(select distinct app.as_uuid(id) from jsonb_array_elements_text(p -> 'studentIds') id);
  if (select count(*) from public.students s where s.id = any (wanted) and app.teaches(s.class_id)) <> cardinality(wanted) then
    return app.failure(403, 'forbidden');
  end if;
  -- One after the other: two first cards at once would get two salts.
  perform from public.students where id = any (wanted) order by id for no key update;
  with drawn as materialized (
    select s.id, s.student_code, c.join_code, app.random_code(6) as card
    from public.students s join public.classes c on c.id = s.class_id where s.id = any (wanted)
  ), added as (
    insert into app.cards (student_id, hash) select id, app.card_hash(id, card) from drawn
  ), unlocked as (
    delete from app.tries where key in (select 'card:' || id from drawn)
  )
  select coalesce(jsonb_agg(jsonb_build_object('student_id', id, 'student_code', student_code, 'join_code', join_code, 'card', card)
    order by student_code), '[]') into cards from drawn;
  return app.answer(jsonb_build_object('cards', cards));
end $$;
