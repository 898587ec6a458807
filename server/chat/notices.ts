// What whoever runs this Tolvek has to say to people. A notice stays until it is cleared.
import { accountOf } from '../accounts/accounts.ts';
import { id as idIn } from '../base/fields.ts';
import { notFound } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';

/**
 * Stores notices for one account or for everybody, and keeps in notice_seen what each account has
 * read or cleared. noticesOf is the one query that decides what an account gets to see: the
 * listing, the choice of the popup and the marking all go through it, so a notice it leaves out
 * can be neither shown nor marked. Sending and marking both finish their write before the 'mail'
 * hint goes out, so whoever fetches on the hint finds the new state.
 */
type Row = { id: number; title: string; body: string; kind: string; popup: number; at: number; read: number };

export type NewNotice = {
  /** Null is everybody who is here by now. */
  to: number | null;
  title: string;
  body: string;
  kind: 'maintenance' | 'news';
  popup: boolean;
};

/**
 * The uncleared notices of one account, newest first. Joining the account's own row supplies
 * created_at, so a broadcast from before they joined is left out. A row in notice_seen is what
 * makes a notice read; where there is none, ifnull counts it as not cleared.
 */
const noticesOf = ({ store }: Services, account: number): Row[] =>
  store.all<Row>(
    `select notice.id, title, body, kind, popup, at, notice_seen.account is not null as read from notice
     join account as reader on reader.id = ?
     left join notice_seen on notice_seen.notice = notice.id and notice_seen.account = reader.id
     where (notice.account is null or notice.account = reader.id) and at >= reader.created_at
       and ifnull(cleared, 0) = 0 order by notice.id desc`,
    account,
  );

export async function sendNotice(services: Services, notice: NewNotice): Promise<number> {
  const { store, clock, live } = services;
  const { to, title, body, kind, popup } = notice;
  const { id } = await store.write(() =>
    store.run(
      'insert into notice (account, title, body, kind, popup, at) values (?, ?, ?, ?, ?, ?)',
      to,
      title,
      body,
      kind,
      popup ? 1 : 0,
      clock.now(),
    ),
  );
  // A function, so that the account table is read only when `to` is null.
  const all = () => store.all<{ id: number }>('select id from account').map((account) => account.id);
  live.hint(to ?? all(), 'mail');
  return id;
}

export function noticeRoutes(routes: Routes, services: Services): void {
  const { store, live, kept } = services;

  const listed = (account: number) =>
    noticesOf(services, account).map(({ id, title, body, at, read }) => ({
      id,
      title,
      body,
      sentAt: new Date(at).toISOString(),
      read: read === 1,
    }));
  kept.push({ take: (account) => ({ notices: listed(account) }) });

  routes.signed('GET', '/api/announcements', ({ account }) => {
    accountOf(services, account);
    const mail = listed(account);
    // The oldest one first: the others come up after it.
    const waiting = noticesOf(services, account).findLast(({ popup, read }) => popup && !read);
    return {
      mail,
      unread: mail.filter(({ read }) => !read).length,
      ...(waiting && {
        announcement: { id: waiting.id, kind: waiting.kind, title: waiting.title, body: waiting.body },
      }),
    };
  });

  // Both marks write the same kind of row and differ in `cleared`. Marking a read notice as seen
  // again writes nothing and sends no hint, while clearing works on read and unread ones alike. A
  // cleared notice is gone from noticesOf, so a later mark of either kind ends in notFound and
  // can't bring it back.
  const mark = (path: string, cleared: number) =>
    routes.signed('POST', `/api/announcements/${path}`, async ({ account, body }) => {
      const id = idIn(body, 'id');
      const changed = await store.write(() => {
        const notice = noticesOf(services, account).find((each) => each.id === id);
        if (!notice) throw notFound();
        if (notice.read && !cleared) return false;
        store.run(
          'insert or replace into notice_seen (notice, account, cleared) values (?, ?, ?)',
          id,
          account,
          cleared,
        );
        return true;
      });
      if (changed) live.hint(account, 'mail');
      return {};
    });
  mark('seen', 0);
  mark('delete', 1);
}
