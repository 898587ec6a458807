// The tables, in the steps in which they came to be. A step that has been released never changes: add one.

export const SCHEMA = [
  `
create table account (
  id integer primary key autoincrement,
  username text not null unique,
  password text not null,
  recovery blob not null,
  created_at integer not null,
  dob text,
  protected integer not null default 0,
  email text,
  email_at integer,
  marketing integer not null default 0,
  marketing_pending integer not null default 0,
  language text,
  locale text,
  locale_at integer,
  tz_min integer not null default 0,
  zone text,
  closed text
) strict;
-- An address is confirmed on one account only.
create unique index confirmed_email on account (email) where email_at is not null;

create table past_name (
  username text primary key,
  -- Whose it was: they may have it back.
  account integer not null,
  free_at integer not null
) strict, without rowid;

create table token (
  hash blob primary key,
  account integer not null references account on delete cascade,
  made_at integer not null,
  used_at integer not null,
  -- Only of a sign-in that was replaced and lasts a moment longer.
  ends_at integer
) strict, without rowid;
create index token_account on token (account);
create index token_ends on token (ends_at) where ends_at is not null;

-- What was mailed: links to confirm an address or to set a new password, and codes.
create table mail_key (
  hash blob primary key,
  account integer not null references account on delete cascade,
  kind text not null,
  email text not null,
  ends_at integer not null,
  tries integer not null default 0
) strict, without rowid;
create index mail_key_account on mail_key (account, kind);

create table consent (
  id integer primary key,
  account integer not null references account on delete cascade,
  kind text not null,
  granted integer not null,
  at integer not null,
  version text
) strict;
create index consent_account on consent (account, kind);

-- The one copy of an account's state. What the checks of a save ask is kept beside it, so that they need not
-- read half a megabyte each time.
create table state (
  account integer primary key references account on delete cascade,
  rev integer not null,
  sent_rev integer not null,
  schema integer not null,
  filled integer not null,
  data text not null
) strict;

create table live_session (
  account integer primary key references account on delete cascade,
  -- When it ends by itself.
  over_at integer not null,
  record text not null
) strict;
create index live_session_over on live_session (over_at);

create table sitting (
  id integer primary key,
  account integer not null references account on delete cascade,
  device text not null,
  start_at integer not null,
  end_at integer
) strict;
create index sitting_account on sitting (account, start_at);
`,
  `
-- Two people who know each other here. Each of them has a row of their own, so what somebody may do is asked of theirs.
create table buddy (
  account integer not null references account on delete cascade,
  other integer not null references account on delete cascade,
  -- "asked": by this account, "waiting": on its answer, "linked"
  state text not null,
  at integer not null,
  primary key (account, other)
) strict, without rowid;
create index buddy_other on buddy (other);

-- What several people do together. Who moved something is null once their account is gone.
create table plan (
  id integer primary key autoincrement,
  owner integer references account on delete set null,
  state text not null,
  title text not null,
  at integer not null,
  mins integer not null,
  sail_now integer not null,
  approve_by integer,
  declined_by integer references account on delete set null,
  moved_by integer references account on delete set null,
  started_at integer,
  paused_at integer,
  paused_by integer references account on delete set null,
  paused_ms integer not null default 0,
  ended_at integer,
  ended_by integer references account on delete set null,
  cat text
) strict;
create index plan_sailing on plan (started_at) where started_at is not null and ended_at is null;
create index plan_owner on plan (owner);
create index plan_declined on plan (declined_by);
create index plan_moved on plan (moved_by);
create index plan_paused on plan (paused_by);
create index plan_ended on plan (ended_by);

create table plan_person (
  account integer not null references account on delete cascade,
  plan integer not null references plan on delete cascade,
  answer text not null,
  primary key (plan, account)
) strict, without rowid;
create index plan_person_account on plan_person (account);
`,
  `
create table block (
  account integer not null references account on delete cascade,
  other integer not null references account on delete cascade,
  at integer not null,
  primary key (account, other)
) strict, without rowid;
create index block_other on block (other);

-- Names as text: a report outlives the accounts it is about.
create table report (
  id integer primary key,
  by_name text not null,
  about_name text not null,
  reason text not null,
  surface text not null,
  note text,
  picture blob,
  at integer not null
) strict;
`,
  `
-- Calendars that are read once a day. The link is sealed with the server's key.
create table feed (
  id integer primary key autoincrement,
  account integer not null references account on delete cascade,
  link blob not null,
  name text not null,
  checked_at integer not null,
  next_at integer not null,
  -- Days in a row without an answer.
  failed integer not null default 0,
  entries text not null
) strict;
create index feed_account on feed (account);
create index feed_next on feed (next_at);
`,
  `
-- The name by which somebody was blocked: whoever blocked them hears of no new one.
alter table block add column name text not null default '';
update block set name = (select username from account where id = block.other);
-- Who was blocked is on no plan any more with whoever blocked them.
delete from plan_person where exists (
  select 1 from block join plan_person as blocker on blocker.account = block.account
  where block.other = plan_person.account and blocker.plan = plan_person.plan
);
`,
  `
-- What the server owes for an address that was confirmed and the like: one row of a kind for each account, for ever.
create table reward (
  account integer not null references account on delete cascade,
  kind text not null,
  coins integer not null,
  title text,
  -- Handed to a device that hasn't said yet that it is counted.
  claimed_at integer,
  acked_at integer,
  primary key (account, kind)
) strict, without rowid;
create index reward_claimed on reward (claimed_at) where claimed_at is not null and acked_at is null;
insert into reward (account, kind, coins, title)
  select id, 'email_verified', 150, 'ti_anchored' from account where email_at is not null;
insert into reward (account, kind, coins) select id, 'email_updates', 100 from account where marketing = 1;

-- What a phone's store says about somebody's age.
alter table account add column band text;
create index account_dob on account (dob) where dob is not null;

-- Somebody asks to look at an account. Open until "ends_at", after a yes.
create table access_request (
  id integer primary key autoincrement,
  account integer not null references account on delete cascade,
  admin_email text not null,
  reason text not null,
  asked_at integer not null,
  answered_at integer,
  ends_at integer
) strict;
create index access_account on access_request (account);
create index access_ends on access_request (ends_at) where ends_at is not null;

-- How the application is used. Nothing in it says by whom.
create table event (
  id integer primary key,
  at integer not null,
  name text not null,
  props text not null,
  hour integer not null,
  weekday integer not null,
  country text,
  session text,
  tz text,
  locale text,
  platform text,
  version text
) strict;
create index event_at on event (at);
`,
  `
-- Chat. What people write is sealed on their devices; neither it nor the keys can be opened here.
create table chat_identity (
  account integer primary key references account on delete cascade,
  pub text not null,
  fp text not null,
  -- The private half, sealed with the person's password.
  wrapped text not null
) strict;
-- The one key that every chat's keys are sealed to as well, where no setting names another.
create table chat_escrow (
  id integer primary key check (id = 1),
  pub text not null
) strict;
create table chat (
  id integer primary key autoincrement,
  -- Of a chat between two: their ids, the smaller one first.
  pair text unique,
  title text not null default '',
  -- The current key's number. The next message needs a new one when "rotate" is set.
  epoch integer not null default 0,
  rotate integer not null default 0,
  noted_at integer not null default 0
) strict;
create table chat_member (
  chat integer not null references chat on delete cascade,
  account integer not null references account on delete cascade,
  -- The newest message they have read, and whether they have looked into it at all.
  read_to integer not null default 0,
  opened integer not null default 0,
  primary key (chat, account)
) strict, without rowid;
create index chat_member_account on chat_member (account);
create table chat_message (
  id integer primary key autoincrement,
  chat integer not null references chat on delete cascade,
  sender integer not null references account on delete cascade,
  at integer not null,
  epoch integer,
  enc text,
  -- Only of a message from before they were sealed.
  text text
) strict;
create index chat_message_chat on chat_message (chat, id);
create index chat_message_sender on chat_message (sender);
create index chat_message_at on chat_message (at);
create table chat_grant (
  chat integer not null references chat on delete cascade,
  epoch integer not null,
  -- Null is the one key above.
  holder integer references account on delete cascade,
  fp text not null,
  sealed text not null
) strict;
create unique index chat_grant_once on chat_grant (chat, epoch, ifnull(holder, 0), fp);
create index chat_grant_holder on chat_grant (holder);

-- Somebody asks others to look in on the session that runs.
create table session_check (
  id integer primary key autoincrement,
  account integer not null references account on delete cascade,
  partner integer not null references account on delete cascade,
  chat integer not null references chat on delete cascade,
  session_at integer not null,
  -- "asked", "yes" or "no"
  status text not null,
  asked_at integer not null,
  -- How often the partner was told how long it has been going, and what they saw of it.
  pings integer not null default 0,
  seen integer not null default 0
) strict;
create index session_check_account on session_check (account);
create index session_check_partner on session_check (partner);
create index session_check_chat on session_check (chat);

-- Somebody lets a buddy know each day that they have begun. It ends with the link.
create table daily_check (
  id integer primary key autoincrement,
  account integer not null unique,
  buddy integer not null,
  by_minute integer not null,
  from_day integer not null,
  next_at integer not null,
  foreign key (account, buddy) references buddy (account, other) on delete cascade
) strict;
create index daily_check_buddy on daily_check (buddy);
create index daily_check_next on daily_check (next_at);

-- What whoever runs this Tolvek has to say: to everybody, or to one account.
create table notice (
  id integer primary key autoincrement,
  account integer references account on delete cascade,
  title text not null,
  body text not null,
  kind text not null,
  popup integer not null,
  at integer not null
) strict;
create index notice_account on notice (account);
create table notice_seen (
  notice integer not null references notice on delete cascade,
  account integer not null references account on delete cascade,
  cleared integer not null,
  primary key (notice, account)
) strict, without rowid;
create index notice_seen_account on notice_seen (account);
`,
  `
-- A browser that hears from here with its pages closed. It belongs to a sign-in and goes with it.
create table subscription (
  id integer primary key autoincrement,
  account integer not null references account on delete cascade,
  token blob not null references token on delete cascade,
  endpoint text not null unique,
  p256dh blob not null,
  auth blob not null
) strict;
create index subscription_account on subscription (account);
create index subscription_token on subscription (token);

-- What one of them is to be told, and when. Nothing of it is worth a word after "until".
create table planned (
  id integer primary key,
  subscription integer not null references subscription on delete cascade,
  kind text not null,
  at integer not null,
  until integer not null,
  title text not null,
  body text not null,
  tag text not null,
  -- Letters: "a" comes at any time, "r" stays until it is answered, "e" ends a session or a break.
  how text not null,
  -- Of the lines of a session or a break: what they were handed over as, and when that session began.
  schedule text,
  session integer
) strict;
create index planned_at on planned (at);
create index planned_kind on planned (subscription, kind);

-- What the server says of a day by itself.
create table nudge (
  account integer primary key references account on delete cascade,
  -- The day's notice: the next one, and the last.
  day_at integer,
  day_said integer not null default 0,
  -- For who has not begun: within which hours, how often in minutes (0 is once a day), and the last one.
  from_hour integer not null default 9,
  to_hour integer not null default 21,
  every integer not null default 60,
  look_at integer,
  idle_said integer not null default 0
) strict;
create index nudge_day on nudge (day_at) where day_at is not null;
create index nudge_look on nudge (look_at) where look_at is not null;
`,
  `
-- Short links, and how many came by them.
create table link (
  name text primary key,
  target text not null,
  visits integer not null default 0,
  firsts integer not null default 0
) strict, without rowid;
-- The one that brought somebody here.
alter table account add column via text;

-- When the server was up, by day, and what was wrong.
create table up_day (
  day text primary key,
  first_at integer not null,
  last_at integer not null,
  up_ms integer not null
) strict, without rowid;
create table incident (
  id integer primary key,
  kind text not null,
  from_at integer not null,
  to_at integer
) strict;
`,
  `
-- Where everybody on a plan meets.
alter table plan add column link text;
`,
  `
-- Challenges. The server's own have a name instead of words, which are read in everybody's language.
create table challenge (
  id integer primary key,
  own text,
  title text not null default '',
  blurb text not null default '',
  -- What its days or weeks are called, as a list in JSON.
  names text not null default '[]',
  metric text not null,
  pace text not null,
  starts_at integer not null,
  ends_at integer not null,
  -- How many days or weeks it has, and how many of them are asked for.
  windows integer not null,
  need integer not null,
  quota integer not null,
  session_min integer not null,
  reward integer not null
) strict;
create table entrant (
  challenge integer not null references challenge on delete cascade,
  account integer not null references account on delete cascade,
  joined_at integer not null,
  -- The clock whose midnights count.
  zone text,
  tz_min integer not null,
  score real not null default 0,
  scored_at integer not null,
  -- The days or weeks that are done, as a list in JSON.
  done text not null default '[]',
  -- It was told that the clean run has gone.
  lost integer not null default 0,
  -- When the next window opens or closes.
  next_at integer,
  primary key (challenge, account)
) strict, without rowid;
create index entrant_account on entrant (account);
create index entrant_next on entrant (next_at) where next_at is not null;
`,
  `
-- What came in from outside and waits for a page of the account.
create table inbox (
  id integer primary key,
  account integer not null references account on delete cascade,
  at integer not null,
  via text not null,
  text text not null,
  -- What came beside the text: calendars, or a task as a program gives it.
  more text not null,
  -- Until then it is with the page that was handed it last.
  free_at integer not null default 0,
  tries integer not null default 0
) strict;
create index inbox_account on inbox (account);
create index inbox_free on inbox (free_at) where free_at > 0;

-- What opens the doors that only add: for programs, and for mail.
create table capture_key (
  account integer primary key references account on delete cascade,
  hash blob not null unique,
  made_at integer not null
) strict;
create table mail_in (
  account integer primary key references account on delete cascade,
  hash blob not null unique,
  -- The address up to its "@", sealed: the person sees it again.
  name blob not null,
  made_at integer not null
) strict;
`,
  `
-- What people told the language model, where this server keeps it. Nothing says whose it was, nor when: not even the order
-- of the rows.
create table told (
  id blob primary key,
  words text not null
) strict, without rowid;
`,
  `
-- Calendar accounts that people have elsewhere. What opens them is sealed with the server's key.
create table connection (
  id integer primary key autoincrement,
  account integer not null references account on delete cascade,
  provider text not null,
  -- Whose it is there.
  name text not null,
  login blob not null,
  -- What its owner agreed to when it was connected, and what is switched on.
  may_write integer not null,
  writes integer not null default 0,
  read_at integer not null default 0,
  -- Since when it hasn't answered; 0 when it doesn't take the login any more.
  failed_at integer,
  -- Tolvek's own calendar in it, and how that looked when it was last read.
  own text,
  own_tag text not null default ''
) strict;
create index connection_account on connection (account);

create table calendar (
  id integer primary key autoincrement,
  connection integer not null references connection on delete cascade,
  ref text not null,
  name text not null,
  -- It may come back, and then what was chosen for it holds again.
  gone integer not null default 0,
  include integer not null default 1,
  titles integer not null default 1,
  tag text not null default '',
  read_at integer not null default 0,
  entries text not null default '[]',
  unique (connection, ref)
) strict;

-- What a page wants to have in Tolvek's own calendars, as it last said.
create table calendar_wish (
  account integer primary key references account on delete cascade,
  events text not null
) strict;
-- What was written into one of them.
create table calendar_line (
  connection integer not null references connection on delete cascade,
  key text not null,
  -- What the event is known by there.
  name text not null,
  -- As it was written, or as its owner left it when that was last acknowledged; nothing before it was written.
  was text,
  -- What its owner changed, how it stands since then, and when that was seen.
  change text,
  now text,
  seen_at integer,
  primary key (connection, key)
) strict, without rowid;

-- Accounts of providers that are only stood in for.
create table pretend_account (
  key text primary key,
  account integer not null references account on delete cascade,
  provider text not null,
  calendars text not null
) strict, without rowid;
create index pretend_account_account on pretend_account (account);
`,
  `
-- How many photographs were read, and when: never what was on them.
create table photo_read (
  account integer not null references account on delete cascade,
  at integer not null,
  photos integer not null
) strict;
create index photo_read_account on photo_read (account, at);
`,
  `
-- Whether meeting links may be made with it.
alter table connection add column may_meet integer not null default 0;
`,
  `
create index plan_agreed on plan (at) where state = 'agreed';
`,
  `
-- A block that was lifted: what the two wrote while it stood stays away from the other.
create table past_block (
  account integer not null references account on delete cascade,
  other integer not null references account on delete cascade,
  from_at integer not null,
  to_at integer not null,
  primary key (account, other, from_at)
) strict, without rowid;
create index past_block_other on past_block (other);

-- Somebody said no to a request to link.
create table buddy_no (
  account integer not null references account on delete cascade,
  other integer not null references account on delete cascade,
  at integer not null,
  primary key (account, other)
) strict, without rowid;
create index buddy_no_other on buddy_no (other);
`,
  `
-- What has no hours is no longer kept of the calendars that are read.
update calendar set entries =
  (select json_group_array(json(value)) from json_each(entries) where json_extract(value, '$.start') is not null);
update feed set entries =
  (select json_group_array(json(value)) from json_each(entries) where json_extract(value, '$.start') is not null);
`,
  `
-- How long a reminder is worth bringing follows from what it is about.
alter table planned drop column until;
`,
  `
-- Lifting a block restores nothing: it stays until the two have linked again.
alter table block add column lifted integer not null default 0;
`,
];
