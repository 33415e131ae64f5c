-- What the hosted service brings along, so that the same migrations run everywhere: its roles, its
-- accounts, and "public" open to everybody until a right is taken away.

do $$
declare role_name text;
begin
  foreach role_name in array array['anon', 'authenticated', 'service_role'] loop
    if not exists (select from pg_roles where rolname = role_name) then
      execute format('create role %I nologin noinherit', role_name);
    end if;
    execute format('grant %I to %I', role_name, current_user);
  end loop;
end $$;

grant usage on schema public to anon, authenticated, service_role;
alter default privileges in schema public grant all on tables to anon, authenticated, service_role;
alter default privileges in schema public grant all on sequences to anon, authenticated, service_role;
alter default privileges in schema public grant all on functions to anon, authenticated, service_role;

create schema extensions;
grant usage on schema extensions to anon, authenticated, service_role;
create extension pgcrypto with schema extensions;

create schema auth;
grant usage on schema auth to anon, authenticated, service_role;

create table auth.users (
  id uuid primary key default gen_random_uuid(),
  email text unique,
  encrypted_password text,
  is_anonymous boolean not null default false,
  created_at timestamptz not null default now()
);

create function auth.jwt() returns jsonb language sql stable as
  $$ select nullif(current_setting('request.jwt.claims', true), '')::jsonb $$;
create function auth.uid() returns uuid language sql stable as
  $$ select (nullif(current_setting('request.jwt.claims', true), '')::jsonb ->> 'sub')::uuid $$;

create publication supabase_realtime;

-- From here on the local server's own: the hosted service keeps these things in its own way.

-- One row a device. Its refresh token changes at every use; of the old ones only the last is known.
create table auth.sessions (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references auth.users on delete cascade,
  token_hash text not null,
  previous_hash text
);
create index on auth.sessions (user_id);

create table auth.links (
  hash text primary key,
  user_id uuid not null references auth.users on delete cascade,
  return_to text not null,
  expires_at timestamptz not null
);

create table auth.migrations (name text primary key, applied_at timestamptz not null default now());

revoke all on all tables in schema auth from public, anon, authenticated, service_role;
