// The story page: its opening plays once, and a typed day is read and placed.
import { inDanger, listen } from '../landing/danger.ts';
import { EngineTrouble, type Item, moment, readText } from '../landing/engine.ts';
import { startReveal } from '../landing/moving.ts';
import { startPictures, still } from '../landing/pictures.ts';
import { type Day, type Energy, hhmm, nextAndDay, todayFrom } from '../story/day.ts';
import { startPhones } from '../story/phones-playing.ts';
import { startOpening } from '../story/play.ts';
import { startWatching } from '../story/watching.ts';

const MOST = 12;
/**
 * Several kinds may share a label: both recurring ones read "Rhythm". A kind that is not listed is
 * shown by its own name in `showRead`.
 */
const KINDS: Readonly<Record<string, string>> = {
  event: 'Event',
  task: 'Task',
  project: 'Project',
  recurring_time: 'Rhythm',
  recurring_frequency: 'Rhythm',
  total_quantity: 'Goal',
  habit: 'Habit',
  limit: 'Limit',
  outcome: 'Outcome',
  learning: 'Learning',
  event_prep: 'Prep',
};
/**
 * The keys are the values of `why` on an `EngineTrouble`. `failed` also serves for every other
 * error.
 */
const TROUBLE = {
  many: 'Too many tries in a few minutes. Wait a moment and try again.',
  closed: 'Tolvek is closed for maintenance right now.',
  failed: 'Tolvek could not read that. Try different words.',
  away: 'Could not reach Tolvek. Check your connection.',
} as const;

/**
 * The cast hides a null, so each id used here must exist in the page.
 */
const part = <T extends HTMLElement>(id: string) => document.getElementById(id) as T;

/** What people type and what the engine answers is text, whatever it looks like. */
function element(name: string, inner: string | readonly Node[], look = ''): HTMLElement {
  const made = document.createElement(name);
  if (look) made.className = look;
  if (typeof inner === 'string') made.textContent = inner;
  else made.append(...inner);
  return made;
}
const note = (said: string) => element('p', said, 'note');

/**
 * Noon UTC, formatted in UTC, keeps the calendar day fixed: 2025-03-09 reads as 9 March in every
 * reader's time zone.
 */
const dated = (day: string) =>
  new Date(`${day}T12:00:00Z`).toLocaleDateString('en-GB', {
    weekday: 'short',
    day: 'numeric',
    month: 'short',
    timeZone: 'UTC',
  });

function showRead(items: readonly Item[], today: string): void {
  const rows = items.map(({ kind, title, deadline, at }) => {
    const due = deadline && (deadline === today ? 'Today' : dated(deadline));
    // Missing pieces leave no stray dot: a deadline of today with `at` "14:00" gives "Today ·
    // 14:00", and without a deadline just "14:00".
    const when = [due, at].filter(Boolean).join(' · ');
    // `hasOwn` keeps a kind such as "constructor" from finding something inherited by every
    // object.
    const label = Object.hasOwn(KINDS, kind) ? (KINDS[kind] as string) : kind;
    return element('li', [element('i', label), element('b', title), element('span', when)]);
  });
  part('day-read').replaceChildren(
    rows.length ? element('ul', rows, 'readings') : note('Nothing to plan in that message.'),
  );
}

/**
 * The first match wins, so the order is the rule: winding down hides a task that could still be
 * started, and a fixed entry under way hides the next suggestion.
 */
function nowOf({ next, waiting, during, late }: Day): HTMLElement {
  if (late) return note('It is time to wind down. What is left keeps until tomorrow.');
  if (during) return note(`${during.name}, until ${hhmm(during.to)}. What comes after it stands below.`);
  if (next)
    return element(
      'div',
      [
        element('p', 'Suggested to do now'),
        element('b', next.name),
        element('p', `${next.minutes} min. ${next.why}`.trim()),
      ],
      'nowcard',
    );
  if (waiting) return note(`Nothing fits before ${waiting.name}, in ${waiting.minutes} min. Take the time.`);
  return note('Nothing to start right now.');
}

function showDay(day: Day): void {
  part('day-now').replaceChildren(nowOf(day));
  // Both lists are copied into one and sorted by start, leaving `day` itself untouched. The added
  // `kind` ends up only in the class name of the slot.
  const rows = [
    ...day.fixed.map((each) => ({ ...each, kind: 'fixed' })),
    ...day.blocks.map((each) => ({ ...each, kind: 'work' })),
  ]
    .sort((a, b) => a.from - b.from)
    .map(({ name, from, to, kind, ...more }) => {
      const piece = 'part' in more && more.part ? `, part ${more.part}` : '';
      return element(
        'li',
        [
          element('time', hhmm(from)),
          element('b', name + piece),
          element('span', `${hhmm(from)} to ${hhmm(to)}`),
        ],
        `slot slot--${kind}`,
      );
    });
  const notes = [
    ...(day.later.length ? [note(`Kept for another day, nothing lost: ${day.later.join(', ')}`)] : []),
    ...(day.windDown === undefined ? [] : [note(`Wind down from ${hhmm(day.windDown)}.`)]),
  ];
  part('day-placed').replaceChildren(
    rows.length ? element('ol', rows, 'slots') : note('Nothing placed before bedtime.'),
    ...notes,
  );
}

/**
 * A submit goes through `plan`: danger check, reading, then `runDay`. The energy buttons and the
 * "again" button enter at `runDay` and place the last reading anew without reading the text again.
 */
function startDay(): void {
  const form = part<HTMLFormElement>('day');
  const box = part<HTMLTextAreaElement>('day-text');
  const bed = part<HTMLInputElement>('day-bed');
  const go = part<HTMLButtonElement>('day-go');
  const again = part<HTMLButtonElement>('day-again');
  const danger = part('day-danger');
  let energy: Energy = null;
  // The last successful reading. Until there is one `runDay` does nothing, and a later reading
  // that fails leaves it in place.
  let read: { items: Item[]; today: string } | undefined;
  let busy = false;
  let runs = 0;

  const say = (said: string) => {
    part('day-status').textContent = said;
  };
  const fail = (error: unknown) => say(TROUBLE[error instanceof EngineTrouble ? error.why : 'failed']);

  /** Only the latest run draws. */
  const runDay = async () => {
    if (!read) return;
    // If run 1 is still waiting when an energy button starts run 2, run 1 finds 1 !== 2 on its
    // return and draws nothing. Its error is dropped in the same way.
    const run = ++runs;
    say('Placing today…');
    try {
      const today = todayFrom(read.items, read.today);
      if (!today.tasks.length && !today.fixed.length) {
        part('day-now').replaceChildren(
          note('Nothing is due today, so there is nothing to start. Your other days are planned.'),
        );
        part('day-placed').replaceChildren();
        say('');
        return;
      }
      const at = moment();
      // The clock is taken anew for each run, but the day stays that of the reading, matching the
      // list from `todayFrom`. `today` must therefore follow the spread.
      const day = await nextAndDay(today, { ...at, today: read.today }, energy, bed.value || '23:00');
      if (run !== runs) return;
      showDay(day);
      say(`Planned for ${dated(read.today)}, ${at.zone}.`);
      again.disabled = false;
    } catch (error) {
      if (run === runs) fail(error);
    }
  };
  const plan = async (said: string) => {
    try {
      // The check comes before the reading, and its failure counts as one too: a message that
      // could not be checked is not passed to `readText`.
      const hurt = await inDanger(said, form).catch(() => {
        throw new EngineTrouble('away');
      });
      danger.hidden = !hurt;
      if (hurt) {
        say('');
        // The notice must be unhidden by now, as a hidden element takes no focus.
        danger.focus();
        return;
      }
      const at = moment();
      const items = await readText(said, at, MOST);
      read = { items, today: at.today };
      showRead(items, at.today);
      // Awaited, so that `busy` lasts until the day has been placed.
      await runDay();
    } catch (error) {
      fail(error);
    }
  };

  form.addEventListener('submit', (event) => {
    event.preventDefault();
    const said = box.value.trim();
    if (busy) return;
    if (!said) {
      say('Type your day first.');
      return;
    }
    busy = true;
    // Outdates a placing still under way, which would otherwise draw the old day over the new
    // message's status.
    runs++;
    // Only marks the button, which keeps its focus; `busy` is what turns a second submit away.
    go.ariaDisabled = 'true';
    say('Reading your message…');
    void plan(said).then(() => {
      busy = false;
      go.ariaDisabled = null;
    });
  });
  // A failure here stays silent, as each submit makes its own check.
  box.addEventListener('focus', () => void listen(form).catch(() => {}), { once: true });
  again.addEventListener('click', () => void runDay());
  for (const button of form.querySelectorAll<HTMLElement>('[data-energy]'))
    button.addEventListener('click', () => {
      energy = (button.dataset['energy'] || null) as Energy;
      for (const each of form.querySelectorAll<HTMLElement>('[data-energy]')) {
        each.ariaPressed = String(each === button);
        each.classList.toggle('on', each === button);
      }
      // During a reading only the choice is kept, and the run that follows it uses the new energy.
      if (!busy) void runDay();
    });
}

startOpening(still());
startPictures();
startReveal();
startWatching(still());
startPhones(still());
// Looks up its form and adds listeners at once, so the markup must already be there.
startDay();
