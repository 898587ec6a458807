// The command bar of a computer: Ctrl or Cmd and K, a few letters, Enter.

import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { EVENT, esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { foldText, t } from '../base/words.ts';
import { deviceKind } from '../core/device-kind.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { enterField } from '../frame/focus.ts';
import { layers } from '../frame/history.ts';
import { quietly } from '../frame/quietly.ts';
import { go } from '../frame/render.ts';
import { openSettings } from '../frame/settings.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { startThis } from '../session/start.ts';
import { sailNow } from '../session/voyage.ts';
import { openSheet } from '../tasks/add-sheet.ts';
import { isOpen } from '../tasks/measures.ts';
import { openPlanner } from '../tell/sheet.ts';
import { openFixed } from '../week/fixed-sheet.ts';
import { calmStart } from '../wellbeing/calm.ts';
import { openDayView } from './day-view.ts';
import { planSearch, searchWords } from './find.ts';
import { searchDayLabel } from './search.ts';
import { openWeekPlan } from './week-plan.ts';

/** Tasks are added up to so many lines, and no more lines than the second are shown. */
const CMDK_MAX = 9;
const LINES_MOST = 12;
/**
 * The same weekly class can be found on many days, so without this limit it could fill the list.
 */
const FIXED_MOST = 3;
/**
 * Only the name of a new task is cut to this length; the planner gets the whole text.
 */
const NAME_MAX = 200;
/** What opens a sheet of its own waits until the palette has gone. */
const SHEET_MS = 380;

/**
 * The kind is more than a mark for the eye: cmdkRun goes by it to choose between running at once
 * and waiting.
 */
interface Command {
  label: string;
  kind: 'add' | 'start' | 'go';
  run(): void;
}

/**
 * These three belong together: items is the answer to query, and at is the place of the lit line
 * in items. Whoever replaces items sets at back to 0, or it could point past the end of a shorter
 * list.
 */
let query = '';
let items: Command[] = [];
let at = 0;

/**
 * Built anew on each call, so that the labels are looked up at that moment and not once when the
 * module loads.
 */
const places = (): Command[] => {
  const to = (label: string, run: () => void, kind: Command['kind'] = 'go'): Command => ({
    label,
    kind,
    run,
  });
  return [
    to(t('nav.now'), () => go('now')),
    to(t('nav.plan'), () => go('plan')),
    to(t('nav.tasks'), () => go('tasks')),
    to(t('v2.nav.progress'), () => go('progress')),
    to(t('v2.planTools.hours'), () => openDayView()),
    to(t('v2.week.title'), openWeekPlan),
    to(t('buttons.sailNow'), sailNow, 'start'),
    to(t('settings.settings'), openSettings),
    to(t('v2.calm.start'), calmStart),
  ];
};

/** What a text can mean: something new first, then what is there, then where to go. */
export function cmdkResults(typed: string): Command[] {
  const text = typed.trim();
  const words = searchWords(text);
  // With nothing typed there are no words, and every on an empty list is true, so each place is a
  // hit. That is how the bar opens with all the places and nothing else.
  const hit = (label: string) => {
    const folded = foldText(label);
    return words.every((word) => folded.includes(word));
  };
  const list: Command[] = [];
  if (words.length) {
    list.push({
      label: t('v2.cmdk.add', { text }),
      kind: 'add',
      run: () => openSheet('', text.slice(0, NAME_MAX)),
    });
    list.push({ label: t('v2.cmdk.tell', { text }), kind: 'add', run: () => openPlanner(text) });
    for (const task of S.tasks) {
      // The two lines for adding count as well, so at most seven tasks get in. Seven, those two
      // and three fixed things make twelve, which is LINES_MOST, and then no place is shown.
      if (list.length >= CMDK_MAX) break;
      if (!isOpen(task) || task.voyage || !hit(task.name)) continue;
      list.push({
        label: t('v2.cmdk.start', { name: task.name }),
        kind: 'start',
        run: () => startThis(task.id),
      });
    }
    const today = todayStr();
    // planSearch also finds tasks and days that have gone. It puts today and later first, the
    // nearest on top, so after this filter the first three are the next three.
    const fixed = planSearch(text).filter((found) => found.kind === 'fixed' && found.day >= today);
    for (const { id, name, day } of fixed.slice(0, FIXED_MOST))
      list.push({
        label: t('v2.cmdk.open', { name, day: searchDayLabel(day) }),
        kind: 'go',
        run: () => openFixed(id, day),
      });
  }
  return [...list, ...places().filter((place) => hit(place.label))].slice(0, LINES_MOST);
}

/**
 * The number in each id is the index in items. The input names the lit line by it, a press hands
 * it to cmdkRun, and paintPalette finds the line by it to scroll.
 */
const listHTML = (): Markup =>
  items.length
    ? html`<ul class="cmdk" id="cmdklist" role="listbox" aria-label="${esc(t('v2.cmdk.title'))}">${items.map(
        ({ label, kind }, i) =>
          html`<li role="option" id="cmdk${i}" data-kind="${esc(kind)}" aria-selected="${esc(String(i === at))}" ${press('cmdkRun', i)}>${esc(label)}</li>`,
      )}</ul>`
    : html`<p class="fnote">${esc(t('v2.cmdk.none'))}</p>`;

/**
 * The focus stays in the input while the arrows move through the list, so aria-activedescendant
 * says which line is lit. It is left out for an empty list, where no such line exists.
 */
const sheetHTML = (): Markup =>
  html`<span class="grab"></span><h2 class="vh" id="cmdkt">${esc(t('v2.cmdk.title'))}</h2><input class="input" id="cmdkin" type="text" role="combobox" aria-expanded="true" aria-controls="cmdklist"${items.length > 0 && html` aria-activedescendant="cmdk${at}"`} aria-label="${esc(t('v2.cmdk.title'))}" autocomplete="off" placeholder="${esc(t('v2.cmdk.placeholder'))}" value="${esc(query)}" ${on('input', 'cmdkInput', VALUE)} ${on('keydown', 'cmdkNav', EVENT)}>${listHTML()}<p class="fnote">${esc(t('v2.cmdk.hint'))}</p>`;

/**
 * The scroll comes after the repaint, because only then is the newly lit line in the page. With an
 * empty list there is none, and nothing scrolls.
 */
function paintPalette(): void {
  repaintSheet('cmdk', () => sheetHTML());
  document.getElementById(`cmdk${at}`)?.scrollIntoView({ block: 'nearest' });
}

/**
 * The three values are set before the sheet is mounted, since sheetHTML reads them, and the field
 * can be entered only once it is there.
 */
export function openCmdk(): void {
  query = '';
  items = cmdkResults('');
  at = 0;
  mountSheet(
    'cmdk',
    () => html`<section class="sheet" id="cmdksheet" aria-labelledby="cmdkt">${sheetHTML()}</section>`,
  );
  enterField('cmdkin');
}

/** Whether the key was this bar's. Nothing else may be open, and nobody is called away from a session. */
export function cmdkKey(event: KeyboardEvent): void {
  // Lower case lets the shortcut work with caps lock on. Repeats are passed over, or a key held
  // down would open and close the bar in turn.
  if (event.key.toLowerCase() !== 'k' || event.defaultPrevented || event.repeat) return;
  if (!(event.ctrlKey || event.metaKey) || event.altKey || event.shiftKey) return;
  if (deviceKind() !== 'desktop' || sess) return;
  const open = openPanel('cmdk');
  // The bar itself may be open, as the same keys close it; any other layer keeps it from opening.
  if (!open && layers().length) return;
  // Held back until all the checks have passed, so in the other cases the browser keeps its own
  // use of these keys.
  event.preventDefault();
  if (open) closeOverlay('cmdk');
  else openCmdk();
}

export function cmdkInput(typed: string): void {
  query = typed;
  items = cmdkResults(typed);
  at = 0;
  paintPalette();
}

export function cmdkNav(event: Event): void {
  const key = event as KeyboardEvent;
  // While an input method is composing, Enter and the arrows belong to it and must not run or move
  // anything here.
  if (key.isComposing) return;
  const by = key.key === 'ArrowDown' ? 1 : key.key === 'ArrowUp' ? -1 : 0;
  if (key.key === 'Enter') cmdkRun(at);
  else if (by) {
    // The ends hold and do not wrap round. With an empty list the inner bound is -1, and the outer
    // one brings it back to 0.
    at = Math.max(0, Math.min(items.length - 1, at + by));
    paintPalette();
  } else return;
  // Reached only for Enter and the two arrows, which would otherwise also move the caret in the
  // field. Other keys go on to the input as usual.
  key.preventDefault();
}

export function cmdkRun(index: number): void {
  const item = items[index];
  // An index without a line, such as Enter on an empty list, does nothing, nor does a call when
  // the palette is not open.
  if (!item || !openPanel('cmdk')) return;
  closeOverlay('cmdk');
  board.haptic?.(8);
  if (item.kind === 'add') setTimeout(() => quietly(item.run), SHEET_MS);
  else quietly(item.run);
}
