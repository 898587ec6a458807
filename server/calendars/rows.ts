// What is kept of a connected account and of each of its calendars.
export type Connection = {
  id: number;
  account: number;
  provider: 'google' | 'microsoft' | 'apple';
  name: string;
  login: Buffer;
  may_write: number;
  may_meet: number;
  writes: number;
  read_at: number;
  failed_at: number | null;
  own: string | null;
  own_tag: string;
};
export type Calendar = {
  id: number;
  connection: number;
  ref: string;
  name: string;
  gone: number;
  include: number;
  titles: number;
  tag: string;
  read_at: number;
  entries: string;
};
