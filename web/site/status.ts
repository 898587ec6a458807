// Whether Tolvek is working right now: the server is asked when the page opens, each minute, and when it is looked at
// again. No answer is an answer too, unless it is this device that has no network.
import { t, uiLocale } from '../app/base/words.ts';

const AGAIN_MS = 60_000;
/**
 * A question that takes longer than this is aborted, and the rejection counts as no answer. With a
 * minute between the timed rounds, a slow question is settled before the next of them.
 */
const PATIENCE_MS = 10_000;
const STATES = ['ok', 'degraded', 'maintenance', 'down'] as const;
const KINDS = ['down', 'degraded', 'maintenance'] as const;
type State = (typeof STATES)[number];

/**
 * This shape is only cast onto the parsed JSON, not checked. A state or an incident's kind is
 * looked up in a list of known values before it picks a word, so an unknown one can't ask for a
 * text that doesn't exist.
 */
interface Answer {
  state?: unknown;
  components?: { id?: unknown; state?: unknown }[];
  history?: unknown;
  uptime?: number | null;
  since?: string | null;
  days?: { day: string; pct: number | null }[];
  incidents?: { kind: string; from: string; to?: string | null; minutes: number }[];
}

/**
 * The last answer stays here through a failure, but paint() passes over it while failed is set.
 * With both unset, before the first answer, the page says that it is checking.
 */
let held: Answer | undefined;
let failed: 'offline' | 'down' | undefined;
let endedAt: Date | undefined;
let asked = 0;

const at = (id: string) => document.getElementById(id);
const put = (id: string, text: string) => {
  const el = at(id);
  if (el) el.textContent = text;
};
const stateOf = (value: unknown): State | undefined => STATES.find((state) => state === value);

/**
 * Noon UTC, printed in UTC, keeps the calendar day the same for readers in all time zones; local
 * time could move it to a neighbouring day.
 */
const day = (text: string) =>
  new Date(`${text.slice(0, 10)}T12:00:00Z`).toLocaleDateString(uiLocale(), {
    day: 'numeric',
    month: 'short',
    year: 'numeric',
    timeZone: 'UTC',
  });
const moment = (text: string) =>
  new Date(text).toLocaleString(uiLocale(), {
    day: 'numeric',
    month: 'short',
    hour: '2-digit',
    minute: '2-digit',
  });
const share = (pct: number) =>
  new Intl.NumberFormat(uiLocale(), { style: 'percent', maximumFractionDigits: 2 }).format(pct / 100);
/**
 * Below two hours in minutes, from there in hours to one decimal: 119 stays 119 minutes, and 130
 * gives 130 / 6 = 21.67, rounded to 22, so 2.2 hours.
 */
const length = (minutes: number) => {
  const [unit, amount] =
    minutes < 120 ? (['minute', minutes] as const) : (['hour', Math.round(minutes / 6) / 10] as const);
  return new Intl.NumberFormat(uiLocale(), { style: 'unit', unit, unitDisplay: 'long' }).format(amount);
};

function paintRows(answer: Answer | undefined): void {
  for (const row of document.querySelectorAll<HTMLElement>('.strow')) {
    const id = row.dataset['c'];
    const part = answer?.components?.find((component) => component.id === id);
    // The site's row is ok whatever the server says. Being offline overrides that below and leaves
    // it blank like the others.
    const own = id === 'site' ? 'ok' : failed === 'down' ? 'down' : stateOf(part?.state);
    // What isn't set up here is left out of the answer.
    row.hidden = !!answer && id !== 'site' && !part;
    const state = failed === 'offline' ? undefined : own;
    row.dataset['st'] = state ?? '';
    const word = row.querySelector('.stword');
    if (word) word.textContent = state ? t(`v2.site.status.st.${state}`) : '';
  }
}

function paintHistory({ uptime, since, days = [], incidents = [] }: Answer): void {
  const line =
    typeof uptime === 'number'
      ? t('v2.site.status.uptime', { pct: share(uptime) })
      : t('v2.site.status.noneYet');
  put('stup', line);
  put('stsince', since ? t('v2.site.status.since', { date: day(since) }) : '');
  const bars = at('stbars');
  if (bars) bars.ariaLabel = line;
  bars?.replaceChildren(
    ...days.map(({ day: date, pct }) => {
      const bar = document.createElement('i');
      // Null is tested first, since it compares as 0 and would land in 'low'. After that 99.95 is
      // ok, 99.2 is part and 97.5 is low.
      bar.dataset['d'] = pct === null ? 'none' : pct >= 99.9 ? 'ok' : pct >= 98 ? 'part' : 'low';
      bar.title =
        pct === null
          ? t('v2.site.status.dayNone', { date: day(date) })
          : t('v2.site.status.dayTip', { date: day(date), pct: share(pct) });
      return bar;
    }),
  );
  const items = incidents.map(({ kind, from, to, minutes }) => {
    const name = document.createElement('b');
    name.textContent = t(`v2.site.status.inc.${KINDS.find((known) => known === kind) ?? 'other'}`);
    const when = document.createElement('p');
    when.textContent = to
      ? t('v2.site.status.incLine', { from: moment(from), duration: length(minutes) })
      : t('v2.site.status.incOngoing', { from: moment(from) });
    return [name, when];
  });
  if (!items.length)
    items.push([Object.assign(document.createElement('p'), { textContent: t('v2.site.status.incNone') })]);
  at('stinc')?.replaceChildren(
    ...items.map((parts) => {
      const item = document.createElement('li');
      item.append(...parts);
      return item;
    }),
  );
}

/**
 * Draws from held, failed and endedAt and asks the server nothing, so it can run again whenever
 * the words change.
 */
function paint(): void {
  const now = at('stnow');
  if (!now) return;
  const answer = failed ? undefined : held;
  const state = failed === 'down' ? 'down' : stateOf(answer?.state);
  now.dataset['st'] = failed === 'offline' ? 'offline' : (state ?? '');
  const said =
    failed === 'offline'
      ? t('v2.site.status.offline')
      : state
        ? t(`v2.site.status.state.${state}`)
        : t('v2.site.status.checking');
  // A reader hears it when it changes, not each minute.
  if (at('stnowtext')?.textContent !== said) put('stnowtext', said);
  const time = endedAt?.toLocaleTimeString(uiLocale(), { hour: '2-digit', minute: '2-digit' });
  put('stat', time ? t('v2.site.status.checkedAt', { time }) : '');
  paintRows(answer);
  at('sthistory')?.toggleAttribute('hidden', !answer?.history);
  put('stnone', state && !answer?.history ? t('v2.site.status.noHistory') : '');
  if (answer?.history) paintHistory(answer);
}

async function look(): Promise<void> {
  // Taken before the wait. If question 4 is slow and 5 is asked meanwhile, 4 finds asked at 5 and
  // leaves the page and the shared state alone.
  const question = ++asked;
  let answer: Answer | undefined;
  try {
    const reply = await fetch(`${globalThis.TOLVEK_API ?? ''}/api/status`, {
      cache: 'no-store',
      signal: AbortSignal.timeout(PATIENCE_MS),
    });
    // A reply with an error status is left unread and ends up like a failed request.
    const body: unknown = reply.ok ? await reply.json() : undefined;
    if (body && typeof body === 'object') answer = body as Answer;
  } catch {
    // No answer is one, too.
  }
  // The answer to the latest question counts, not the latest to arrive.
  if (question !== asked) return;
  failed = answer ? undefined : navigator.onLine ? 'down' : 'offline';
  held = answer ?? held;
  endedAt = new Date();
  paint();
}

declare global {
  // eslint-disable-next-line no-var
  var TolvekStatus: { look: () => Promise<void>; paint: () => void } | undefined;
}
globalThis.TolvekStatus = { look, paint };

paint();
void look();
setInterval(look, AGAIN_MS);
// Going offline asks as well: the request fails, navigator.onLine is false, and the page turns to
// its offline text without waiting for the next round.
for (const event of ['online', 'offline']) addEventListener(event, () => void look());
document.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'visible') void look();
});
globalThis.I18N?.onChange(paint);
