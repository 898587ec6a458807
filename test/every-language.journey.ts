// Every screen, pane and sheet in every language, changed while it is open: first in a made-up language, in which
// whatever isn't drawn from the catalogue stands out, then in each real one for what no longer fits its place.
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { EN } from '../web/locales/en/catalogue.ts';
import { AT, type Call, MUCH, open, SHEETS, task } from './house.ts';
import { journey } from './kit.ts';

/* The made-up language: no letter of it is one of English, and every text is a third longer */

const MARKED = [...'àƀçđèƒğħìĵķľṃñòþɋřşŧùṽŵẋýž'];
/**
 * Goes by the place in the alphabet and keeps capitals: c is 99 - 97 = 2, the third sign, so Call
 * becomes Çàľľ. Digits and punctuation stay.
 */
const mark = (text: string): string =>
  text.replace(/[a-z]/gi, (sign) => {
    const to = MARKED[sign.toLowerCase().charCodeAt(0) - 97] as string;
    return sign === sign.toLowerCase() ? to : to.toUpperCase();
  });
/**
 * Adds five signs for every fifteen, tags not counted: 30 signs get two pieces, ten signs more.
 * Below eight signs the rounding gives 0 and the text keeps its length.
 */
const longer = (text: string): string =>
  text + ' ñòñò'.repeat(Math.round(text.replace(/<[^>]*>/g, '').length / 15));
function marked(words: unknown): unknown {
  // Tags, entities and places to fill such as {name} are kept, or the page could neither build its
  // markup nor put values in. From '<b>Hi {name}</b>' only 'Hi ' is changed.
  if (typeof words === 'string')
    return longer(words.replace(/(<[^>]*>|&\w+;|\{\w+\})|([^<&{]+)/g, (_, kept, text) => kept ?? mark(text)));
  return Object.fromEntries(Object.entries(words as object).map(([key, part]) => [key, marked(part)]));
}

/* What people wrote is in letters that no catalogue uses */

const THEIRS = new Set(['name', 'text', 'nm', 'location', 'label', 'note', 'steps', 'unit']);
/**
 * There are 25 signs for 26 letters, hence the remainder below: z begins again at α. Capitals are
 * lost, so Essay becomes εσσαζ.
 */
const GREEK = 'αβψδεφγηιξκλμνοπθρστυωςχζ';
const greek = (text: string): string =>
  text.replace(/[a-z]/gi, (sign) => GREEK[(sign.toLowerCase().charCodeAt(0) - 97) % 25] as string);
/**
 * Only strings under the listed keys are changed; ids, dates and settings must stay as the program
 * knows them. A list passes its own key on, so each string in `steps` counts as written by people.
 */
function written(value: unknown, key = ''): unknown {
  if (typeof value === 'string') return THEIRS.has(key) ? greek(value) : value;
  if (Array.isArray(value)) return value.map((one) => written(one, key));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, written(one, name)]));
}

/* Looking */

interface Wanted {
  /** What is pressed one after the other, each looked at in all languages; without any, what stands there now. */
  ways?: readonly Call[];
  languages: readonly string[];
  /**
   * This catalogue is registered under the code for Polish while the made-up language is on;
   * `polish` is the real one, which has to be put back afterwards.
   */
  marked: unknown;
  polish: unknown;
}

/** Changes the language under what is open, one after the other, and says what stands wrong in which. */
async function look({ ways, languages, marked, polish }: Wanted): Promise<string[]> {
  // The whole function is sent to the page as text, so it can use only its argument and what the
  // page has. A helper from the top of this module would not be found there.
  const library = globalThis.I18N as NonNullable<typeof globalThis.I18N>;
  // The timeout set within the frame callback comes due after that frame's work, so what was
  // changed has been laid out by then.
  const frame = () => new Promise((go) => requestAnimationFrame(() => setTimeout(go)));
  // Makes a button that carries the action's name and arguments and clicks it, so the page's own
  // click handling does the work. The click is handled at once, and the button can go straight
  // afterwards.
  const press = ([name, ...args]: Call) => {
    const button = document.createElement('button');
    button.dataset['click'] = name;
    button.dataset['clickArgs'] = JSON.stringify(args);
    document.body.append(button);
    button.click();
    button.remove();
  };
  // A sheet that is on its way out is not counted, or it would be taken for the top one and looked
  // at while it vanishes.
  const layers = () => [...document.querySelectorAll<HTMLElement>('#overlays > :not([data-closing])')];
  const top = () => layers().at(-1) ?? document.body;
  const seen = (el: Element) => el.checkVisibility({ visibilityProperty: true, opacityProperty: true });
  const found: string[] = [];
  let at = '';
  const say = (what: string, el: Element, text?: string | null) => {
    const shown = (text ?? el.getAttribute('aria-label') ?? el.textContent ?? '').trim().replace(/\s+/g, ' ');
    found.push(
      `${at}: ${what}: ${el.parentElement?.className} > ${el.localName}.${el.className} "${shown.slice(0, 60)}"`,
    );
  };

  // Marked letters lie outside a to z and people's own words are Greek, so two plain Latin letters
  // side by side give away a text from elsewhere. A single one passes, such as a unit.
  const foreign = (root: Element) => {
    // Addresses and time zones are written so everywhere.
    const latin = (text: string | null) => /[a-z]{2}/i.test((text ?? '').replace(/\S+[@/]\S*/g, ''));
    const kept = (el: Element) =>
      el.closest(
        '[lang]:not(html), [translate=no], [type=url], [data-click=setLanguage], .toast, #aloud, .reward, #opener, script, style',
      );
    const walk = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
    for (let node = walk.nextNode(); node; node = walk.nextNode()) {
      const el = node.parentElement as Element;
      if (latin(node.nodeValue) && !kept(el) && seen(el)) say('not of the catalogue', el, node.nodeValue);
    }
    // Texts that are heard or shown on hovering are in no text node, so the attributes are gone
    // through separately.
    for (const el of root.querySelectorAll('*'))
      for (const name of ['aria-label', 'placeholder', 'title', 'alt', 'aria-description', 'aria-valuetext'])
        if (latin(el.getAttribute(name)) && !kept(el) && seen(el))
          say(`${name} not of the catalogue`, el, el.getAttribute(name));
  };

  /** Over how many lines its text goes. */
  const lines = (el: Element): number => {
    const range = document.createRange();
    range.selectNodeContents(el);
    const rows: number[] = [];
    // One line can consist of several boxes, so a box counts as a new line only if no known middle
    // lies within it. After one from 10 to 30, with its middle at 20, one from 12 to 28 adds
    // nothing, and one from 34 to 54 does.
    for (const { top, bottom, width } of range.getClientRects())
      if (width > 1 && !rows.some((row) => row > top - 2 && row < bottom + 2)) rows.push((top + bottom) / 2);
    return rows.length;
  };
  // Buttons are matched between languages by their place in this list, so its order and length
  // must not depend on the language.
  const buttons = () => [...top().querySelectorAll('.btn, .chip, .seg, .seg button, nav button')];

  const fits = (root: Element, english: readonly number[]) => {
    for (const el of [root, ...root.querySelectorAll<HTMLElement>('*')]) {
      // Only an element's own text counts, so that a fault is told of where the words stand and
      // not again for each element around it. Words in Greek alone are not measured.
      const own = [...el.childNodes].filter(
        (node) => node.nodeType === 3 && /[a-z]/i.test(node.nodeValue ?? ''),
      );
      const frame = el.matches('html, body, #main, .sheet, .sheet-body');
      if ((!own.length && !frame) || el.matches('.skiplink, .vh, option') || !seen(el)) continue;
      // One pixel is allowed for rounding. Inline elements have a clientWidth of 0 and drop out
      // here, as do boxes shrunk to a pixel or two.
      const wider = el.scrollWidth > el.clientWidth + 1 && el.clientWidth > 2;
      if (wider && frame) say('scrolls sideways', el);
      else if (wider && getComputedStyle(el).overflowX !== 'visible') say('cut off', el);
      const box = el.getBoundingClientRect();
      const around = el.closest('button, .btn')?.getBoundingClientRect();
      const range = document.createRange();
      range.selectNodeContents(el);
      const text = range.getBoundingClientRect();
      if (around && own.length && (text.left < around.left - 0.5 || text.right > around.right + 0.5))
        say('runs out of its button', el);
      // Reaching past the window is a fault only where nothing on the way up cuts it off or
      // scrolls it. The climb ends at the screen or sheet, or as soon as one such element is
      // found.
      let free = box.right > innerWidth + 1 || box.left < -1;
      for (
        let up = el.parentElement;
        free && up && !up.matches('#main, .sheet, .sheet-body');
        up = up.parentElement
      )
        free = getComputedStyle(up).overflowX === 'visible' || up.matches('html, body');
      if (free) say('stands outside', el);
      if (!el.closest('button, .btn, a, h1, h2, h3, label, dt, dd, .num')) continue;
      // Hyphens, dashes and slashes part the words, since a line may well break there; pieces
      // under four letters are skipped.
      for (const node of own)
        for (const { 0: word, index } of (node.nodeValue ?? '').matchAll(/[^\s\-–/]{4,}/g)) {
          range.setStart(node, index);
          range.setEnd(node, index + word.length);
          const [first, ...rest] = range.getClientRects();
          // A word on one line has its boxes side by side. If the first ends at 40 and another
          // begins at 38, that is below 36, and the word has gone on to the next line.
          if (rest.some(({ top }) => top > (first?.bottom ?? 0) - 4)) say(`"${word}" is broken`, el);
        }
    }
    // Two buttons beside each other may have two lines; a row to choose from that has several in English, more.
    for (const [i, el] of buttons().entries()) {
      const may = el.matches('.seg')
        ? english[i] === 1
          ? 1
          : 9
        : el.matches('.btn:not(.btn--full)')
          ? 2
          : 1;
      // English may raise the limit but not lower it: a plain button may have two lines, or three
      // if it has three in English. Without an English counterpart nine are allowed.
      if (lines(el) > Math.max(may, english[i] ?? 9)) say(`goes over ${lines(el)} lines`, el);
    }
  };

  const inAll = async () => {
    // Measured before the first change of language, as the limits for all that follow. This holds
    // because each round ends by going back to English.
    const english = buttons().map(lines);
    const locale = library.getLocale;
    for (const language of languages) {
      // Cuts off the language of the round before, so that 'openHelp now, de' becomes 'openHelp
      // now, fr' and the names do not pile up.
      at = `${at.replace(/, .*/, '')}, ${language}`;
      const real = language !== 'made up';
      if (!real) {
        library.register('pl', marked as Parameters<typeof library.register>[1]);
        // Dates formatted for this locale come in Greek letters, so the names of months and days
        // are not mistaken for English words.
        library.getLocale = () => 'el-GR';
      }
      const before = top().id;
      await library.useAccountLocale(real ? `${language}-${language.toUpperCase()}` : 'pl-PL');
      // A change of language redraws what is open, and must not close it: the id of the top layer
      // has to be the same before and after.
      if (top().id !== before) say('has closed', top(), before);
      if (real) fits(top(), english);
      else {
        foreign(top());
        // Both must be undone before the next language: otherwise dates would stay Greek, and the
        // real Polish at the end of the list would be measured with the made-up words.
        library.getLocale = locale;
        library.register('pl', polish as Parameters<typeof library.register>[1]);
      }
    }
    await library.useAccountLocale('en-GB');
  };

  if (!ways) await inAll();
  for (const way of ways ?? []) {
    const before = top().textContent;
    at = way.join(' ');
    press(way);
    // Waits for the text to change, at most a hundred frames. A step that changes nothing is noted
    // and still looked at; the three frames after it let the rest settle.
    for (let i = 0; i < 100 && top().textContent === before; i++) await frame();
    if (top().textContent === before) found.push(`${at}: shows nothing`);
    for (let i = 0; i < 3; i++) await frame();
    await inAll();
  }
  // Leaves nothing open for the next sequence. A layer that does not close when asked is taken
  // out, so each round has one fewer and the loop comes to an end. Without `ways` what stands
  // there is left alone.
  while (ways && layers().length) {
    const before = layers().length;
    press(['closeTop']);
    if (layers().length === before) layers().at(-1)?.remove();
  }
  return found;
}

const LANGUAGES = ['made up', 'de', 'fr', 'es', 'it', 'nl', 'pl'];
const POLISH = readFileSync(new URL('../web/locales/pl.json', import.meta.url), 'utf8');

type See = (place: string, ways?: Call[]) => Promise<void>;

/** A page that is asked again and again, and what it found. */
async function looked(page: Page): Promise<[see: See, found: string[]]> {
  // Only plain data goes to the page, so the marked catalogue is built here, once for all the
  // looks that follow.
  const wanted = { languages: LANGUAGES, marked: marked(EN), polish: JSON.parse(POLISH) };
  const found: string[] = [];
  // The compiler of these files names functions by a helper that the page lacks.
  await page.addInitScript('globalThis.__name = (given) => given');
  await page.goto('/app');
  await page.locator('.nowline').waitFor();
  const see = async (place: string, ways?: Call[]) => {
    // Without `ways` the key is left out, and what is already on the screen is looked at as it
    // stands.
    const said = await page.evaluate(look, { ...wanted, ...(ways && { ways }) });
    found.push(...said.map((one) => `${place}${one}`));
  };
  return [see, found];
}

const next = (name: string, times: number): Call[] => Array.from({ length: times }, () => [name]);

/** Beyond the sheets that open by themselves: sequences, and what hangs on one another. */
const MORE: Call[][] = [
  [['openLanguageSheet']],
  [['openHelp', 'now'], ['helpToManual']],
  [['openTourFirst']],
  [['openTourOffer']],
  [['openSetupLater'], ['setupLaterOpen', 'notify'], ['setupLaterOpen', 'care']],
  [['openSetupChoice'], ['runRecommended'], ['startManualSetup'], ...next('msNext', 20)],
  [['openSetup'], ...next('setupNext', 2)],
  [['replayTour'], ...next('tourNext', 7), ['introAgain']],
  [['openAcct'], ['acctNext']],
  [['openObq'], ...next('obqNext', 4)],
  [['openCycleSetup'], ['cycleRowAdd'], ['cycleRowsSave'], ['cycleIdk']],
  [['openTeamSheet']],
  [['openMailbox'], ['openTolvekThread']],
  [['openBuddyPlan'], ['bpAskWhat']],
  [['confirmReset']],
  [['confirmDelete']],
];

const window = (width: number, height: number) =>
  ({ viewport: { width, height }, reducedMotion: 'reduce', colorScheme: 'light' }) as const;

/** Goes through all of it, and fails with everything that was found. */
function everywhere(name: string, width: number, go: (page: Page, see: See) => Promise<void>): void {
  // Account names are made of digits because they are shown on the screens too, where letters
  // would be reported as English.
  journey(
    `nothing is English, cut or broken in any language: ${name}`,
    { as: '12345', at: AT, state: written(MUCH) as Record<string, unknown>, window: window(width, 740) },
    async ({ page, ask, another }) => {
      await another({ as: '67890' });
      // Each invites the other, so the sheets and screens about buddies have somebody to show.
      await ask('POST', '/api/buddies/invite', { username: '67890' }, '12345');
      await ask('POST', '/api/buddies/invite', { username: '12345' }, '67890');
      const [see, found] = await looked(page);
      await go(page, see);
      // Findings are gathered over the whole walk and compared once at the end, so one failure
      // lists everything and not just the first.
      assert.deepEqual(found, []);
    },
  );
}

async function screens(page: Page, see: See): Promise<void> {
  for (const tab of ['now', 'plan', 'tasks', 'progress']) {
    await page.locator(`nav [data-tab="${tab}"]`).click();
    await see(tab);
  }
  await page.locator('.screen-head .seg button').nth(1).click();
  await see('insights');
  await open(page, ['openSettings']);
  const panes = page.locator('[data-pane]');
  await see('settings');
  // Opening a pane replaces the list, so after going back the first entry has to be there again
  // before the panes are counted and the next is pressed.
  for (let i = 0; i < (await panes.count()); i++) {
    await panes.nth(i).click();
    await see(`pane ${i}`);
    await page.locator('.backbtn').click();
    await panes.first().waitFor();
  }
}

everywhere('the screens on a phone', 360, screens);
// A sheet is no wider there than on a phone, but for its edges.
everywhere('the screens on a computer', 1280, screens);
everywhere('the sheets', 360, async (page, see) => {
  await page.locator('nav [data-tab="tasks"]').click();
  // A sheet listed under several headings is kept once, by its name and arguments joined together.
  // Names with a plus are passed over below.
  const calls = new Map(Object.values(SHEETS).flatMap((all) => all.map((call) => [call.join(), call])));
  for (const call of calls.values()) if (!call[0].includes('+')) await see('', [call]);
});
everywhere('what goes on for several steps', 360, async (_, see) => {
  for (const ways of MORE) await see('', ways);
});

journey(
  'nor from the start of a session to the end of its break',
  {
    as: '12345',
    at: AT,
    state: { tasks: [task('a', greek('Essay'), { len: 25 })], envMode: 'off' },
    window: window(360, 740),
  },
  async ({ page, later }) => {
    const [see, found] = await looked(page);
    await open(page, ['sailNow']);
    await page.locator('#timer').waitFor();
    await see('a voyage');
    // Each step starts from what the one before left open: a session is minimised before it is
    // expanded. Only the naming has to be closed by hand, or it would lie over the next step.
    for (const way of ['nameVoyage', 'askPause', 'keepGoing', 'minimiseSession', 'expandSession']) {
      await open(page, [way]);
      await page.clock.runFor(1000);
      await see(way);
      if (way === 'nameVoyage') await page.keyboard.press('Escape');
    }
    await later(2);
    await open(page, ['finishConfirm', true]);
    await page.clock.runFor(10_000);
    await open(page, ['startThis', 'a']);
    // One minute more than the task's 25, so that the session is shown past its time.
    await later(26);
    await see('past its time');
    await open(page, ['finishConfirm', true]);
    await page.clock.runFor(10_000);
    await page.locator('#brkask').waitFor();
    await see('the offer of a break');
    await open(page, ['takeBreakNow', 5, 'a', false]);
    await page.locator('#brkroot').waitFor();
    await see('the break');
    // The break was taken for five minutes; after six its end is on the screen.
    await later(6);
    await see('its end');
    await open(page, ['endBreakNow']);
    await page.clock.runFor(1000);
    for (const tab of ['progress', 'plan', 'tasks']) {
      await page.locator(`nav [data-tab="${tab}"]`).click();
      await see(`after it, ${tab}`);
    }
    assert.deepEqual(found, []);
  },
);
