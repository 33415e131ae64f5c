-- Whoever reads or changes all of their pieces holds up everybody else meanwhile: so these have an end.
alter table app.piece_rows add column size integer generated always as (octet_length(file::text) + octet_length(editor::text)) stored;

create function app.limit_pieces() returns trigger language plpgsql security definer set search_path = '' as $$
begin
  if (select count(*) > 1000 or sum(size) > 20000000 from app.piece_rows where owner = new.owner) then
    raise exception 'too many pieces' using errcode = '54000';
  end if;
  return null;
end $$;
create trigger limit_new after insert on app.piece_rows for each row execute function app.limit_pieces();
create trigger limit_longer after update on app.piece_rows for each row when (new.size > old.size) execute function app.limit_pieces();
