// Photographs of timetables, lists and notes, read by the language model. They are in memory for as long as the request
// lasts and are kept nowhere; how many there were is counted.
import { day, type Fields, text } from '../base/fields.ts';
import { Refusal, tooMany } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { asker } from './ask.ts';

const AT_ONCE = 6;
const DAY = 24 * 60 * 60_000;
/** How many, over how long. */
const RULES = [
  { code: 'weekly', most: 20, ms: 7 * DAY },
  { code: 'daily', most: 6, ms: DAY },
] as const;
/** Six photographs of the size that a page makes them. */
const MOST_KB = 10 * 1024;
const BUSY_MS = 10_000;

/**
 * Only a JPEG written out in the address itself passes, from the first character to the last. An
 * ordinary web address is refused, so the model service is never handed one to fetch.
 */
const JPEG = /^data:image\/jpeg;base64,\/9j\/[A-Za-z0-9+/]+={0,2}$/;

function imagesIn({ images }: Fields): string[] {
  const are = (all: unknown): all is string[] =>
    Array.isArray(all) && all.every((one) => typeof one === 'string' && JPEG.test(one));
  if (!are(images) || !images.length || images.length > AT_ONCE)
    throw new Refusal(400, 'v2.server.photosBad', 'photos');
  return images;
}

export function photoRoutes(routes: Routes, services: Services): void {
  const { store, clock, settings, limits, kept } = services;
  const ask = asker(services);
  /** Whose photographs are being read: a second request would not know of the first one's. */
  const reading = new Set<number>();

  // Seven days is the longer of the two windows, so one query serves both rules. `leftFor` relies
  // on the order: the first row it counts must be the oldest.
  const readBy = (account: number) =>
    store.all<{ at: number; photos: number }>(
      'select at, photos from photo_read where account = ? and at > ? order by at',
      account,
      clock.now() - 7 * DAY,
    );
  kept.push({
    take: (account) => ({
      photosRead: readBy(account).map(({ at, photos }) => ({ at: new Date(at).toISOString(), photos })),
    }),
  });

  /** What is left, and by which rule nothing is, until when. */
  function leftFor(account: number) {
    const rows = readBy(account);
    const now = clock.now();
    // With 2 photographs read at 9:00 and 4 at 15:00, the daily rule has 0 left and `next` is 9:00
    // tomorrow, when the first 2 stop counting. The weekly rule has 14 left and so no `next`.
    const each = RULES.map(({ code, most, ms }) => {
      const counted = rows.filter(({ at }) => at > now - ms);
      const left = Math.max(0, most - counted.reduce((sum, { photos }) => sum + photos, 0));
      return { code, left, next: left || !counted[0] ? 0 : counted[0].at + ms };
    });
    // The latest time comes first: if both rules are used up, the one that blocks longest gives
    // the time and the code.
    const [last] = each.sort((a, b) => b.next - a.next);
    const next = last?.next ? new Date(last.next).toISOString() : null;
    return { left: Math.min(...each.map(({ left }) => left)), next, code: last?.code };
  }

  routes.signed('GET', '/api/photo/allowance', ({ account }) => {
    const { left, next } = leftFor(account);
    // Taken by position: the weekly rule has to stay first in `RULES`, or the page is told the two
    // numbers the wrong way round.
    const [{ most: perWeek }, { most: perDay }] = RULES;
    const rules = { max: AT_ONCE, perDay, perWeek };
    return settings.model
      ? { available: true, left, next, ...rules }
      : { available: false, left: 0, next: null, ...rules };
  });

  routes.signed(
    'POST',
    '/api/photo/read',
    async ({ account, body, language }) => {
      const images = imagesIn(body);
      const said = { today: day(body, 'today'), weekday: text(body, 'weekday', 1, 12) };
      if (!settings.model) throw new Refusal(503, 'v2.server.modelOff', 'notConfigured');
      const { left, next, code } = leftFor(account);
      if (!left) throw new Refusal(429, 'v2.server.photosUsed', code, { next });
      // Some are left but fewer than were sent: 4 photographs with 2 left are refused as a whole,
      // and the page learns the 2.
      if (images.length > left) throw new Refusal(409, 'v2.server.photosUsed', 'tooMany', { left });
      if (reading.has(account)) throw tooMany(BUSY_MS);
      // This may throw, so it comes before the account is marked as reading; the `finally` below
      // would not yet clear the mark. Nothing is awaited between the check and the mark, so two
      // requests can't both pass.
      limits.take('model', account);
      reading.add(account);
      try {
        const reply = await ask('photos', { account, said, language, images });
        if (reply.crisis) return { crisis: true };
        // Counted only once there is an answer: a failed reading or a crisis uses up none of the
        // photographs.
        await store.write(() =>
          store.run(
            'insert into photo_read (account, at, photos) values (?, ?, ?)',
            account,
            clock.now(),
            images.length,
          ),
        );
        // Worked out again after the write, so that this reading is included.
        const now = leftFor(account);
        return { ...reply.answer, left: now.left, next: now.next };
      } finally {
        // Also after a failure, or the account would be told to wait until the server starts anew.
        reading.delete(account);
      }
    },
    { kb: MOST_KB },
  );
}
