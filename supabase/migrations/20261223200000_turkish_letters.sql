-- On a Turkish keyboard the small letter of "I" is "ı", and "i" is that of "İ".
create or replace function app.clean_code(p_code text) returns text language sql immutable set search_path = '' as
  $$ select upper(translate(regexp_replace(p_code, '[[:space:]-]', '', 'g'), 'ıİ', 'II') collate "C") $$;
