// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { board } from './board.ts';
import { hhmmToMin, zhm, zhmHeld } from './clock.ts';
import { addDayStr, dayDiffStr, dayStr, mondayOf, validDay } from './days.ts';
import { listen } from './events.ts';
import { ELEMENT, esc, html, type Markup, on, VALUE } from './markup.ts';
import { clockText, relTime, t } from './words.ts';

afterEach(() => vi.useRealTimers());

test('what people wrote comes back as they wrote it, and runs nothing', () => {
  const called: unknown[][] = [];
  // Quotes, a script call, tags, a line break, backticks and an entity that was typed as such:
  // each would break an attribute, the text or the handler's arguments if it were escaped wrongly
  // or twice.
  const name = `it's");alert('<b>x</b>')//\n&amp; \`y\``;
  Object.assign(board, { say: (...args: unknown[]) => called.push(args) });
  listen(document);
  const say = 'say' as never;
  const args = [name, null, VALUE, ELEMENT] as never;
  const attrs = (on as (...a: unknown[]) => Markup)('input', say, ...(args as unknown[]));
  document.body.innerHTML = html`<p title="${esc(name)}">${esc(name)}</p><input ${attrs}>`;
  const p = document.querySelector('p') as HTMLElement;
  const input = document.querySelector('input') as HTMLInputElement;
  // No child elements means that the <b> stayed text.
  expect([p.title, p.textContent, p.children.length]).toEqual([name, name, 0]);
  input.value = 'typed';
  // It has to bubble, since listen() was given the document and not the field.
  input.dispatchEvent(new Event('input', { bubbles: true }));
  // VALUE and ELEMENT are filled in when the event fires: the value is the one typed after
  // drawing. A null argument arrives as null.
  expect(called).toEqual([[name, null, 'typed', input]]);
});

// null, undefined and false leave no trace, but 0 is drawn, and a list is joined without
// separators.
test('nothing draws nothing', () => {
  expect(html`a${null}${undefined}${false}${[html`b`, null, 0]}c`).toBe('ab0c');
});

// Four of the zones change their clocks, so some days have 23 or 25 hours and adding 24 hours
// would miss a date. Santiago changes at midnight, so one day a year has no 00:00 there. Kolkata
// has a half-hour offset instead.
test.each(['Europe/Berlin', 'America/New_York', 'Asia/Kolkata', 'Pacific/Auckland', 'America/Santiago'])(
  'days step by the calendar in %s',
  (zone) => {
    const before = process.env.TZ;
    process.env.TZ = zone;
    try {
      let day = '2026-01-01';
      // 400 steps cover every clock change of a year: 365 lead to 2027-01-01 and 35 more to
      // 2027-02-05.
      for (let n = 1; n <= 400; n++) {
        const next = addDayStr(day, 1);
        expect([dayDiffStr(day, next), addDayStr(next, -1)]).toEqual([1, day]);
        day = next;
      }
      expect(day).toBe('2027-02-05');
      // The local day counts: in New York this moment is already the 26th by UTC.
      expect(dayStr(new Date(2026, 9, 25, 23, 59))).toBe('2026-10-25');
      // 5 July 2026 is a Sunday and belongs to the week begun on 29 June; a Monday is its own
      // week's start.
      expect([mondayOf('2026-07-05'), mondayOf('2026-07-06')]).toEqual(['2026-06-29', '2026-07-06']);
    } finally {
      process.env.TZ = before;
    }
  },
);

test('only real days are days', () => {
  // 2000 is a leap year because 400 divides it; 1900, in the other list, is not.
  const good = ['2026-01-31', '2028-02-29', '2000-02-29'];
  const bad = [
    '2027-02-30',
    '1900-02-29',
    '2026-13-01',
    '2026-1-01',
    ' 2026-01-01',
    '2026-01-00',
    20260101,
    null,
  ];
  expect(good.map(validDay)).toEqual(good.map(() => true));
  expect(bad.map(validDay)).toEqual(bad.map(() => false));
});

test('clock times are read strictly and written in two ways', () => {
  // Minutes above 59 carry over: 7:90 is 7 × 60 + 90 = 510. 24:00 is allowed as the end of a day,
  // and a number is refused even if it would fit.
  const read = ['00:00', '7:05', '7:90', '24:00', '25:00', '9:5', '09:00:00', ' 9:00', '', null, 540].map(
    hhmmToMin,
  );
  expect(read).toEqual([0, 425, 510, 1440, null, null, null, null, null, null, null]);
  // zhm() can write the end of the day as 24:00, while zhmHeld() stops at the last minute before
  // it.
  expect([zhm(1440), zhmHeld(1450)]).toEqual(['24:00', '23:59']);
});

test('a past moment is said by the calendar, not by hours', () => {
  // At a quarter past midnight, 23:00 on the 5th is only 75 minutes ago and yet yesterday.
  vi.useFakeTimers({ now: new Date(2026, 2, 6, 0, 15) });
  const said = [
    [6, 0],
    [5, 23],
    [5, 1],
    [4, 23],
  ].map(([day, hour]) => relTime(+new Date(2026, 2, day, hour)));
  expect(said).toEqual(['v2.when.today', 'v2.when.yesterday', 'v2.when.yesterday', '4 Mar']);
});

test.each([
  ['en-GB', '17:40', '00:05', '24:00', 'Essay 17:40'],
  ['de-DE', '17:40', '00:05', '24:00', 'Essay 17:40'],
  ['en-US', '5:40 PM', '12:05 AM', '12:00 AM', 'Essay 17:40'],
])('in %s clock times are written as people there do', (locale, ...written) => {
  // Ignores the key and returns the values alone, which shows what t() made of them before passing
  // them on.
  const said = (_: string, values: object) => Object.values(values).join();
  vi.stubGlobal('I18N', { getLocale: () => locale, t: said });
  // Some locale data puts a narrow no-break space before AM and PM; it is made a plain one to
  // compare.
  const plain = (text: string) => text.replace(/\s/g, ' ');
  expect(['17:40', '00:05', '24:00', 'Essay 17:40'].map((time) => plain(clockText(time)))).toEqual(written);
  // t() rewrites clock times among its values by itself, so callers pass them as 17:40.
  expect(plain(t('v2.cal.span', { from: '17:40', to: '24:00' }))).toBe(`${written[0]},${written[2]}`);
  vi.unstubAllGlobals();
});
