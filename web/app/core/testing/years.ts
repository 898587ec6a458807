// An account after years of use, as the application would have written it.

import { dayStr } from '../../base/days.ts';
import type { TaskRecord } from '../records/task.ts';
import { clone, DEFAULTS, type State } from '../state.ts';
import { random } from './random.ts';

const DAY = 86_400_000;
const WORDS = [
  'essay',
  'chapter',
  'review',
  'slides',
  'email',
  'lab report',
  'invoice',
  'kitchen',
  'reading',
];

/**
 * Builds the state in memory alone, drawing each random value from one seeded generator. The same
 * options, `now` included, give the same draws again; a draw added or moved in between changes
 * every value drawn after it.
 */
export function yearsOfUse({
  now = Date.now(),
  years = 5,
  sittingsADay = 10,
  finished = 3000,
  open = 80,
  seed = 1,
} = {}): State {
  const r = random(seed);
  // Base 36 begins with "0.", which the slice drops, so an id has up to seven characters. Nothing
  // checks that it is unique.
  const id = () => r().toString(36).slice(2, 9);
  const S: State = clone(DEFAULTS);
  const task = (at: number, done: boolean): TaskRecord => ({
    id: id(),
    name: `Write the ${r.pick(WORDS)} for ${r.pick(WORDS)} ${r.below(90)}`,
    cat: r.pick(['Study', 'Work', 'Admin', 'Reading']),
    priority: 1 + r.below(3),
    deadline: r.chance(0.3) ? dayStr(at + 9 * DAY) : null,
    len: 50,
    status: done ? 'done' : 'queued',
    sessionsLeft: done ? 0 : 2,
    sessionsTotal: 2,
    sessionsDone: done ? 2 : 0,
    created: at - 3 * DAY,
    estMode: 'sessions',
    estSessions: 2,
    estMin: 100,
    estAt: at - 3 * DAY,
    bucket: 'now',
    editedAt: at,
    at,
    ...(done
      ? {
          doneAt: at,
          spentMin: 104,
          spentSec: 6240,
          startedOn: [dayStr(at - DAY), dayStr(at)],
          estLearned: true,
          rollsLearned: true,
        }
      : { steps: [{ id: `s${id()}`, text: 'Open the document', done: false }], stepsOn: true }),
  });
  const days = years * 365;
  // Counts down so that the oldest comes first: by default i = 3000 lands 1825 days back and i = 1
  // about 14.6 hours back.
  for (let i = finished; i > 0; i--) S.tasks.push(task(now - Math.floor((i / finished) * days * DAY), true));
  for (let i = 0; i < open; i++) S.tasks.push(task(now - r.below(20) * DAY, false));
  // However many the years, sittings reach back 400 days at most: 401 days of 10 make 4010
  // entries, oldest first, as `joinWork` leaves a log. Starts lie an hour apart and each lasts 50
  // minutes, so the last one ends ten minutes before `now`.
  for (let d = Math.min(days, 400); d >= 0; d--) {
    for (let i = 0; i < sittingsADay; i++) {
      const start = now - d * DAY - (sittingsADay - i) * 3_600_000;
      S.log.push({ at: start + 3_000_000, start, mins: 50, cat: r.pick(['Study', 'Work', 'Admin']) });
    }
  }
  // The feed runs the other way from the log, newest first.
  for (let i = 0; i < 40; i++)
    S.feed.push({ nm: `Write the ${r.pick(WORDS)}`, cat: 'Work', mins: 50, at: now - i * DAY });
  for (let i = 0; i < 120; i++)
    S.reflections.push({
      day: dayStr(now - (120 - i) * DAY),
      note: `It went ${r.pick(WORDS)} well today, and `.repeat(3),
      at: now - (120 - i) * DAY,
    });
  // `srcId` has to match the id of the one entry in `calSources` below.
  for (let i = 0; i < 60; i++)
    S.timetable.push({
      id: `ics${id()}`,
      name: `Lecture ${r.pick(WORDS)}`,
      day: r.below(7),
      start: '10:00',
      end: '11:30',
      kind: 'class',
      source: 'ics',
      srcId: 'ics1',
      uid: `${id()}@campus`,
      from: dayStr(now - 30 * DAY),
      until: dayStr(now + 60 * DAY),
      skip: [],
      location: 'Main building, room 12',
    });
  S.calSources = [{ id: 'ics1', kind: 'ics', name: 'Term', file: 'term', importedAt: now, v: 2 }];
  for (let i = 0; i < 1500; i++) S.tasksGone.push({ id: id(), at: now - (1500 - i) * 3_600_000 });
  for (let i = 0; i < 400; i++) S.pauses.push({ at: now - (400 - i) * DAY, reason: 'tired', resumed: false });
  // These totals span all the years, beyond what the log still holds: by default 1825 days of 10
  // give 18,250 sessions.
  S.memory = {
    sessions: days * sittingsADay,
    focusMin: days * 500,
    done: finished,
    starts: days * sittingsADay,
    lapses: 9,
    returns: 9,
    byCat: { Study: 1, Work: 2 },
  };
  S.earned = 90_000;
  S.rev = now - 1000;
  return S;
}
