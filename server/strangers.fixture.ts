// What strangers send: bodies as a page sends them, values that are odd, and requests that no page would make.
import { generateKeyPairSync } from 'node:crypto';
import type { RequestOptions } from 'node:http';
import type { Random } from '../web/app/core/testing/random.ts';
import { fingerprint, pubOf } from '../web/lib/e2e/public-key.ts';
import type { Fields } from './base/fields.ts';

/** Stands in every text for whose it is. */
export const MARK = 'ofsomebody';

/**
 * Made anew on each run, and its private half isn't kept, so nothing here could open what is
 * sealed for it.
 */
const key = generateKeyPairSync('ec', { namedCurve: 'P-256' }).publicKey.export({ format: 'jwk' });
export const pub = pubOf(key);
/**
 * Computed from `pub`, so that the chat identity and the grants below name the same key.
 */
const fp = await fingerprint(pub);
/**
 * The uncompressed form of a point: the byte 4, then x and y of 32 bytes each, 65 in all. Push
 * subscriptions carry their `p256dh` in this form, while `pub` holds the two halves apart.
 */
const point = Buffer.concat([Buffer.of(4), ...[pub.x, pub.y].map((half) => Buffer.from(half, 'base64url'))]);
const grant = (holder: string) => ({ holder, fp, sealed: 'g1.a.b.c.d' });
const device = { id: 'phone', label: 'iPhone' };
const endpoint = `https://push.example.org/${MARK}`;
const photo = 'data:image/jpeg;base64,/9j/AAAA';
const wrapped = 'w1.1000.a.b.c';
/**
 * The process test prepares its feeds with this same function, so an address sent with the mark
 * replaced is one that has FEED behind it.
 */
export const feedOf = (whose: string): string => `https://calendar.example.org/${whose}.ics`;
/**
 * Calendar files end their lines with carriage return and line feed. The summary is the name that
 * the `feed:1:Lecture` key in the state below refers to.
 */
export const FEED = [
  ...['BEGIN:VCALENDAR', 'BEGIN:VEVENT', 'UID:1', 'DTSTART:20260707T080000Z', 'DTEND:20260707T090000Z'],
  ...['RRULE:FREQ=WEEKLY', 'SUMMARY:Lecture', 'END:VEVENT', 'END:VCALENDAR'],
].join('\r\n');

/** What pages send, where nobody comes upon it by trying. "@me", "@other", "@now" and "@soon" are known when it is sent. */
export const USUAL: Record<string, Fields> = {
  'POST /api/auth/register': {
    ...{ username: 'newcomer', password: `${MARK} harbour`, dob: '1990-05-05', terms: true },
    ...{ email: null, marketing: false },
  },
  'POST /api/auth/login': { username: 'newcomer', password: `${MARK} harbour` },
  'POST /api/rewards/ack': { kinds: ['email_verified'] },
  'PUT /api/state': {
    data: {
      schema: 1,
      tasks: [
        { id: 't1', name: `${MARK} essay`, status: 'queued', at: '18:00', deadline: '2026-07-09', len: 50 },
      ],
      log: [{ at: '@now', mins: 25 }],
      fixedEdits: [{ key: 'feed:1:Lecture', name: `${MARK} lecture` }],
      timetable: [
        { id: 'a', name: `${MARK} class`, day: 1, start: '10:00', end: '11:00', source: 'feed', feed: 1 },
      ],
    },
    ...{ rev: '@now', deviceId: 'phone', tzMin: 120 },
  },
  'POST /api/session': {
    action: 'start',
    device,
    session: { startTs: '@now', taskId: 't1', plannedSec: 1500 },
  },
  'POST /api/push/subscribe': {
    subscription: { endpoint, keys: { p256dh: point.toString('base64url'), auth: 'AAAAAAAAAAAAAAAAAAAAAA' } },
  },
  'POST /api/push/test': { endpoint },
  'POST /api/reminders/plan': {
    ...{ endpoint, group: 'timed' },
    items: [{ at: '@now', title: `${MARK} dentist`, body: 'Now.', tag: 'task|t1|0' }],
  },
  'POST /api/session/reminders': {
    ...{ key: 'k1', minutes: 25, startTs: '@now', task: `${MARK} essay`, every: 3, openEnded: false },
    ...{ plan: [{ m: 3, key: 'v2.push.timeUp' }], kind: 'focus', showTask: false },
  },
  'POST /api/nudge/idle': { on: true, hours: { from: 9, to: 21 }, every: 0 },
  'POST /api/plans': { with: ['@other'], title: `${MARK} essay`, mins: 30, at: '@soon' },
  'POST /api/plans/check': { with: ['@other'], mins: 30, at: '@soon' },
  'POST /api/plans/answer': { id: 1, answer: 'yes' },
  'POST /api/plans/reschedule': { id: 1, at: '@soon', mins: 30 },
  'POST /api/checkin': { buddy: '@other', by: '9:30' },
  'POST /api/checkin/session/ask': { people: ['@other'] },
  'POST /api/report': { username: 'newcomer', reason: 'spam', surface: 'buddy' },
  'PUT /api/chat/identity': { pub, fp, wrapped, password: `${MARK} harbour` },
  'POST /api/chat/dm': { with: '@other' },
  'POST /api/chat/group': { title: `${MARK} group`, with: ['@other'] },
  'POST /api/chat/:id/key': { epoch: 1, grants: ['@me', '@other', 'escrow'].map(grant) },
  'POST /api/chat/:id/grants': { grants: [{ ...grant('@me'), epoch: 1 }] },
  'POST /api/chat/:id/send': { enc: 'm1.a.b', epoch: 1 },
  'POST /api/challenges/join': { id: 1, tzMin: 0 },
  'POST /api/capture/key': {},
  'POST /api/capture': { text: `${MARK} milk` },
  'POST /api/feeds': { url: feedOf(MARK) },
  'POST /api/age/signal': { source: 'play', band: '18plus' },
  'POST /api/user/locale': { language: 'de', locale: 'de-DE' },
  'POST /api/photo/read': { images: [photo], today: '2026-07-06', weekday: 'Monday' },
};

/**
 * Values that break what is easily taken for granted: 2 ** 53 is past the last safe integer, a
 * lone surrogate isn't valid text, `toString` and `valueOf` that are no functions make String()
 * throw, 2026-02-31 and 24:61 look right but don't exist, and 5000 times ß is 10,000 bytes. The
 * objects are shared by all who pick them, so a copy has to go into a body, as put() makes one.
 */
export const ODD: readonly unknown[] = [
  ...[null, true, -1, 0, 0.5, 1e308, 2 ** 53, [], [null], [[]], {}, { toString: 1, valueOf: 2, length: -1 }],
  ...['', '\0', '\ud800', '__proto__', 'constructor', "' or 1=1 --", '../../etc/passwd', '%', '<b onload=x>'],
  ...['\r\nX-Odd: 1', 'ß'.repeat(5000), 'Europe/Berlin', '12:30', '24:61', '1990-05-05', '2026-02-31', 'de'],
  ...[`${MARK}@example.org`, 'http://127.0.0.1:1/', 'https://[::1]/', photo, wrapped, pub, endpoint],
];

export interface Spoiled {
  bytes: Buffer | string;
  /** The connection breaks before all of it was sent. */
  cut?: true;
}

/** A request that no page makes. It may change where it goes, and how. */
export function spoil(r: Random, text: string, how: RequestOptions): Spoiled {
  // The caller's own object, so a header set here goes out with the request and replaces one of
  // the same name.
  const headers = how.headers as Record<string, string>;
  const headed = (name: string, value: string): Spoiled => {
    headers[name] = value;
    return { bytes: text };
  };
  // The list holds functions, and only the one picked is called, at the very end: were they
  // values, building the list would already set every header and change path and method. Some
  // spoil the body, such as 6000 objects inside each other or text as UTF-16; others leave it and
  // change a header. The one with `cut` announces 100 bytes more than it sends.
  return r.pick<() => Spoiled>([
    () => ({ bytes: text.slice(0, r.below(text.length)) }),
    () => ({ bytes: `${'{"a":'.repeat(6000)}1${'}'.repeat(6000)}` }),
    () => ({ bytes: '['.repeat(50_000) }),
    () => ({ bytes: JSON.stringify({ text: 'x'.repeat(r.pick([60_000, 70_000, 1_300_000, 5_000_000])) }) }),
    () => ({ bytes: Buffer.from(text, 'utf16le') }),
    () => ({ bytes: Buffer.concat([Buffer.from(text.slice(0, -2)), Buffer.of(0xff, 0xc3, 0x22, 0x7d)]) }),
    () => ({ bytes: `\ufeff${text}` }),
    () => ({ bytes: r.pick(['null', '[]', '1', '""', ' ', '{}{}', 'a=b&c']) }),
    () =>
      headed(
        'Content-Type',
        r.pick(['text/plain', 'application/json; charset=utf-16', ';', 'multipart/form-data']),
      ),
    () => headed('Content-Encoding', 'gzip'),
    () => headed('Transfer-Encoding', 'chunked'),
    () => ({ ...headed('Content-Length', String(Buffer.byteLength(text) + 100)), cut: true }),
    () =>
      headed(
        r.pick([
          'Accept-Language',
          'Range',
          'If-None-Match',
          'X-Forwarded-For',
          'Origin',
          'Host',
          'Authorization',
        ]),
        r.pick(['*', 'de;q=x,,;', 'bytes=9-1', 'null', 'Bearer ', 'a'.repeat(4000)]),
      ),
    () => {
      // Added to the finished path, so where that already has a query, this lands inside the
      // query.
      how.path += r.pick([
        '%',
        '%ff',
        '%00',
        '/',
        '/..',
        '?',
        '?a[]=1&a=2&__proto__=1',
        `/${'a'.repeat(9000)}`,
      ]);
      return { bytes: text };
    },
    () => {
      // The text goes along whatever the method, so a GET may carry a body here; the caller leaves
      // it out only where nothing is spoiled.
      how.method = r.pick(['GET', 'HEAD', 'OPTIONS', 'PATCH', 'DELETE', 'PUT', 'POST']);
      return { bytes: text };
    },
  ])();
}
