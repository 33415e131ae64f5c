-- "public" holds what requests reach, "app" secrets and bookkeeping.
create schema app;

create table app.settings (
  is_only_row boolean primary key default true check (is_only_row),
  time_zone text not null default 'Europe/Istanbul',
  hash_key bytea not null default extensions.gen_random_bytes(32)
);
insert into app.settings default values;

create table public.profiles (
  id uuid primary key references auth.users on delete cascade,
  role text not null check (role in ('teacher', 'parent')),
  locale text not null default 'tr' check (locale in ('tr', 'en')),
  created_at timestamptz not null default now()
);

-- A class without a teacher is the home of one child who is in no class.
create table public.classes (
  id uuid primary key default gen_random_uuid(),
  teacher_id uuid references public.profiles on delete restrict,
  name text not null check (char_length(name) between 1 and 100),
  join_code text unique check (join_code ~ '^[A-Z2-9]{6}$'),
  level text not null default 'satir' check (char_length(level) <= 20),
  region text not null default 'tr' check (char_length(region) <= 20),
  created_at timestamptz not null default now(),
  archived_at timestamptz,
  check ((teacher_id is null) = (join_code is null))
);
create index on public.classes (teacher_id);

create table public.students (
  id uuid primary key default gen_random_uuid(),
  class_id uuid not null references public.classes on delete restrict,
  student_code text not null check (student_code ~ '^[A-Za-z0-9_-]{1,20}$'),
  parent_id uuid references public.profiles on delete set null,
  consents jsonb not null default '{}',
  created_at timestamptz not null default now(),
  unique (class_id, student_code)
);
create index on public.students (parent_id);
create unique index on public.students (student_code) where student_code like 'TVO\_%';

create table public.activities (
  id uuid primary key default gen_random_uuid(),
  class_id uuid not null references public.classes on delete cascade,
  kind text not null check (kind in ('dictation_set', 'piece', 'home_game', 'lesson_pack')),
  payload json not null check (json_typeof(payload) = 'object' and octet_length(payload::text) <= 524288),
  sent_at timestamptz not null default clock_timestamp(),
  closed_at timestamptz
);
create index on public.activities (class_id, sent_at);

create table public.activity_results (
  id uuid primary key default gen_random_uuid(),
  activity_id uuid not null references public.activities on delete cascade,
  student_id uuid not null references public.students on delete cascade,
  class_id uuid not null references public.classes on delete cascade,
  payload json not null,
  created_at timestamptz not null default clock_timestamp()
);
create index on public.activity_results (activity_id, created_at);
create index on public.activity_results (student_id);
create index on public.activity_results (class_id);

create table public.homework (
  id uuid primary key default gen_random_uuid(),
  student_id uuid not null references public.students on delete cascade,
  class_id uuid not null references public.classes on delete cascade,
  week integer not null check (week between 1 and 16),
  note text check (char_length(note) <= 200),
  due_on date,
  assigned_at timestamptz not null default clock_timestamp(),
  done_at timestamptz
);
create unique index on public.homework (student_id, week) where done_at is null;
create index on public.homework (student_id);
create index on public.homework (class_id, assigned_at);

create table public.attendance (
  class_id uuid not null references public.classes on delete cascade,
  on_date date not null,
  student_id uuid not null references public.students on delete cascade,
  primary key (class_id, on_date, student_id)
);
create index on public.attendance (student_id);

create table public.yol_besteleri (
  id uuid primary key default gen_random_uuid(),
  student_id uuid not null references public.students on delete cascade,
  week integer not null check (week between 1 and 16),
  notes json not null check (octet_length(notes::text) <= 10000),
  created_at timestamptz not null default now()
);
create index on public.yol_besteleri (student_id);

-- Every sign-in of a child makes a new anonymous account.
create table app.student_logins (
  user_id uuid primary key references auth.users on delete cascade,
  student_id uuid not null references public.students on delete cascade
);
create index on app.student_logins (student_id);

-- No revision comes twice: a tablet that missed how a piece was deleted and made anew must not write over it.
create sequence app.revisions as integer;

-- The same piece id exists once for every owner: a lesson's piece is in every child's library.
-- "json" keeps a piece letter for letter.
create table app.piece_rows (
  student_id uuid references public.students on delete cascade,
  profile_id uuid references public.profiles on delete cascade,
  owner uuid generated always as (coalesce(student_id, profile_id)) stored,
  id text not null check (id ~ '^[^/]{1,100}$'),
  title text not null check (char_length(title) <= 60),
  file json not null,
  editor json not null,
  updated_at timestamptz not null default now(),
  revision integer not null default nextval('app.revisions'),
  primary key (owner, id),
  check (num_nonnulls(student_id, profile_id) = 1),
  check (octet_length(file::text) + octet_length(editor::text) <= 1048576)
);
create index on app.piece_rows (student_id);
create index on app.piece_rows (profile_id);

create table app.progress (
  student_id uuid primary key references public.students on delete cascade,
  completed integer[] not null default '{}',
  pending integer[] not null default '{}',
  done integer[] not null default '{}'
);

create table app.teacher_pins (
  teacher_id uuid primary key references public.profiles on delete cascade,
  hash text not null
);
create table app.cards (
  student_id uuid primary key references public.students on delete cascade,
  hash text not null
);
create table app.parent_links (
  hash text primary key,
  student_id uuid not null references public.students on delete cascade,
  expires_at timestamptz not null
);
create index on app.parent_links (student_id);
create table app.invites (
  hash text primary key,
  expires_at timestamptz not null
);

-- The child codes of a Tuvo account, and the codes with which its sign-in page sends people back.
create table app.tuvo_children (
  hash text primary key,
  adult_id uuid not null references auth.users on delete cascade,
  student_id uuid unique references public.students on delete cascade
);
create index on app.tuvo_children (adult_id);
create table app.tuvo_codes (
  hash text primary key,
  user_id uuid not null references auth.users on delete cascade,
  is_new boolean not null,
  challenge text not null,
  return_to text not null,
  expires_at timestamptz not null
);
create index on app.tuvo_codes (user_id);

create table app.tries (
  key text primary key,
  fails integer not null default 0,
  locked_until timestamptz,
  last_at timestamptz not null default now()
);
