// Adding a routine: written out and parted into steps, one of the ready-made ones, or a single thing to tick.

import { board } from '../base/board.ts';
import { isHhmm } from '../base/clock.ts';
import { icon } from '../base/icons.ts';
import { EVENT, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { modelReachable, modelThere } from '../core/ai.ts';
import { uid } from '../core/ids.ts';
import { COINS_MAX } from '../core/records/routine.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { ANCHORS, type AnchorId, catLabel } from '../core/task.ts';
import { anchorFor, anchorLabel } from '../day/cues.ts';
import { haptic } from '../frame/haptic.ts';
import { helpInstead } from '../frame/help.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { addRoutine, findRoutine, remindAgain } from './records.ts';
import { localSplit, NAME_CHARS, ROUTINE_STEPS_MAX, type WrittenRoutine } from './split.ts';
import { putAway, routineSteps, routineTemplates } from './steps.ts';

const NAME_MAX = 60;
const TEXT_MAX = 600;
/**
 * Exported, so that steps entered elsewhere can keep to the same length as those the server
 * answers with.
 */
export const STEP_MAX = 80;
/**
 * These words are stored on the routine as its category. catLabel only turns them into what is
 * shown, so changing one here parts new routines from those already kept.
 */
const COUNTS = ['Nutrition', 'Fitness', 'Admin', 'Reading', 'Other'] as const;

/**
 * 'at' exists only in this sheet. chosenAnchor turns it into a real part of the day before
 * anything is stored.
 */
type When = AnchorId | 'at';

/** The chosen part of the day, or a clock time. */
let rtAnchor: When = 'morning';

/**
 * Looks only inside the open sheet and gives null once it is closed. Whoever needs a value must
 * read it before closeOverlay, and `typed` makes an empty text of a missing field.
 */
const field = <E extends HTMLElement = HTMLInputElement>(id: string): E | null =>
  openPanel('rt')?.querySelector<E>(`#${id}`) ?? null;

const typed = (id: string): string => field(id)?.value.trim() ?? '';

/**
 * The id finds a ready-made routine even after its name changed; the name finds one the person had
 * already made alone. The offer and the adding both ask here, so they agree.
 */
const held = (id: string, name: string): boolean => S.routines.some((r) => r.tpl === id || r.name === name);

function readyMadeHTML(): Markup {
  const left = routineTemplates().filter((tpl) => !held(tpl.id, tpl.name));
  if (!left.length) return NONE;
  const rows = left.map((tpl) => {
    // Goes through routineSteps and not the bare list, so the number matches what running it will
    // show.
    const count = routineSteps({ steps: tpl.steps, tpl: tpl.id }).length;
    return html`<button type="button" class="rt-tpl" ${press('addTemplateRoutine', tpl.id)}><span class="row-name">${esc(tpl.name)}</span><span class="row-meta">${esc(plural('routines.stepsCount', count))}</span></button>`;
  });
  return html`<div class="field"><span class="label">${esc(t('routines.orStartFromThese'))}</span><div class="rt-tpls">${rows}</div><p class="fnote">${esc(t('help.routineTemplateNote'))}</p></div>`;
}

function whenHTML(): Markup {
  const choices = [...ANCHORS.map((a) => [a, anchorLabel(a)] as const), ['at', t('time.atATime')] as const];
  const chips = choices.map(
    ([value, label]) =>
      html`<button type="button" class="chip" role="radio" aria-checked="${esc(String(value === rtAnchor))}" ${press('rtPick', value)}>${esc(label)}</button>`,
  );
  const remind = html`<label class="check"><input type="checkbox" id="rtremind"><span>${esc(t('routines.remindMe'))}</span></label>`;
  // The time field and the reminder box exist only while a clock time is chosen. A routine without
  // one therefore can't be given a reminder here, in keeping with setRoutineTime, which drops the
  // reminder along with the time.
  const clock =
    rtAnchor === 'at' &&
    html`<input class="input input--time" id="rtat" type="time" value="09:00" aria-label="${esc(t('forms.time'))}">${remind}`;
  return html`<div class="field"><span class="label" id="rtwhen">${esc(t('forms.when'))}</span><div class="chips" role="radiogroup" aria-labelledby="rtwhen" ${on('keydown', 'radioKey', EVENT)}>${chips}</div>${clock}</div>`;
}

/**
 * The name stands in a form of its own and the Add button outside it. Both lead to commitRoutine,
 * so Enter can submit while the button is still disabled.
 */
const sheetHTML = (): Markup => html`<span class="grab"></span>
  <div class="sheet-head"><h2 id="rtt">${esc(t('routines.addRoutine'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
  <div class="sheet-body"><p>${esc(t('help.routineDescription'))}</p>
    <div class="field"><label for="rttext">${esc(t('routines.writeYourOwn'))}</label><textarea class="input" id="rttext" rows="3" maxlength="${TEXT_MAX}" placeholder="${esc(t('v2.routine.exampleSteps'))}"></textarea>
      <button type="button" class="btn btn--secondary btn--full" ${press('makeStepRoutine')}>${esc(t('buttons.turnIntoSteps'))}</button><p class="fnote">${esc(t('help.routineWriteNote'))}</p></div>
    ${readyMadeHTML()}
    <form class="field" ${on('submit', 'commitRoutine')}><label for="rtname">${esc(t('forms.whatIsIt'))}</label><input class="input" id="rtname" maxlength="${NAME_MAX}" autocomplete="off" enterkeyhint="done" placeholder="${esc(t('v2.routine.example'))}" ${on('input', 'rtSync')}></form>
    ${whenHTML()}
    <div class="field"><label for="rtcat">${esc(t('forms.countsTowards'))}</label><select class="input" id="rtcat">${COUNTS.map((c) => html`<option value="${esc(c)}">${esc(catLabel(c))}</option>`)}</select></div>
  </div>
  <div class="sheet-foot"><button type="button" class="btn btn--primary btn--full" id="rtadd" disabled ${press('commitRoutine')}>${esc(t('buttons.addIt'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeTop')}>${esc(t('buttons.cancel'))}</button></div>`;

function repaint(): void {
  repaintSheet('rt', () => sheetHTML());
  // The sheet is drawn with the Add button disabled each time. Without this, picking a part of the
  // day after typing a name would leave the button dead until the next keystroke.
  rtSync();
}

export function openRoutineSheet(): void {
  if (!guard()) return;
  // The choice outlives the sheet, as it is kept in the module. It goes back to morning only on a
  // fresh opening, so a repeated call doesn't undo what was picked.
  if (!openPanel('rt')) rtAnchor = 'morning';
  mountSheet(
    'rt',
    () =>
      html`<section class="sheet sheet--framed" id="rtsheet" aria-labelledby="rtt">${sheetHTML()}</section>`,
  );
}

/** The Add button waits for a name. */
export function rtSync(): void {
  const add = field<HTMLButtonElement>('rtadd');
  if (add) add.disabled = !typed('rtname');
}

export function rtPick(when: When): void {
  rtAnchor = when;
  repaint();
  // The time field is there only after the repaint, so it is looked up when the timer runs, and
  // skipped if the sheet has closed or another chip was picked meanwhile.
  if (when === 'at') setTimeout(() => field('rtat')?.focus(), 60);
}

/** The chosen part of the day; a clock time brings its own. */
const chosenAnchor = (): AnchorId => (rtAnchor === 'at' ? anchorFor(typed('rtat')) : rtAnchor);

export function commitRoutine(): void {
  const name = typed('rtname').slice(0, NAME_MAX);
  // The name is checked again although the button waits for one: Enter in the field comes here
  // without the button.
  if (!name || helpInstead(field<HTMLInputElement>('rtname'))) return;
  const clock = rtAnchor === 'at' ? typed('rtat') : '';
  // An empty or unfinished time is stored as none, and the routine is still added.
  const at = isHhmm(clock) ? clock : null;
  const cat = field<HTMLSelectElement>('rtcat')?.value || 'Other';
  // The length before the push becomes its order, which puts it behind those with a lower one in
  // the same part of the day: with three in the list it gets 3.
  const id = addRoutine(name, cat, chosenAnchor(), S.routines.length, false, at);
  const made = findRoutine(id);
  // addRoutine starts each routine without a reminder. The box is read here because closeOverlay
  // below takes the sheet away.
  if (made && at) made.remind = field('rtremind')?.checked === true;
  save();
  closeOverlay('rt');
  haptic(10);
  toast(at ? t('success.addedAt', { time: at }) : t('success.added'));
  render();
  remindAgain();
}

/** The sheet stays: one seldom wants a single one of them. */
export function addTemplateRoutine(id: string): void {
  const tpl = routineTemplates().find((x) => x.id === id);
  if (!tpl) return;
  // A quick second press can arrive for a button that is no longer offered, so the list is asked
  // again before adding.
  if (held(id, tpl.name)) {
    toast(t('errors.alreadyHaveThatRoutine'));
    return;
  }
  const { name, cat, anchor, steps } = tpl;
  // Pushed directly, as addRoutine takes neither steps nor a template. `tpl` is what takes it off
  // the offer from now on.
  S.routines.push({
    id: uid(),
    name,
    cat,
    anchor,
    order: S.routines.length,
    lastDone: null,
    count: 0,
    core: false,
    at: null,
    remind: false,
    tpl: id,
    steps,
  });
  save();
  render();
  repaint();
  toast(t('success.routineAdded', { name }));
}

/** The server's reading of a text that holds nothing to part it by. */
async function askForSteps(text: string): Promise<WrittenRoutine | null> {
  // No model, no connection, a failed request and an answer of the wrong shape all end in null.
  // The caller shows one message for them and adds nothing.
  if (!modelThere() || !modelReachable()) return null;
  toast(t('success.workingOut'));
  try {
    const said = await api('/api/routine-steps', { method: 'POST', body: { text: text.slice(0, TEXT_MAX) } });
    const { name, steps } = said;
    // The answer's shape is not taken for granted: a missing name or a `steps` that is no list
    // would otherwise fail further down or end up in the record.
    if (typeof name !== 'string' || !name.trim() || !Array.isArray(steps)) return null;
    // Cut to length first, cleared of blanks after. With nine allowed, ten sent and the third
    // blank, eight remain; the tenth doesn't move up.
    const read = steps.slice(0, ROUTINE_STEPS_MAX).map((step) => String(step).trim().slice(0, STEP_MAX));
    return { name: name.trim().slice(0, NAME_CHARS), steps: read.filter(Boolean) };
  } catch {
    return null;
  }
}

/** One question at a time: a second press while the server reads would add the routine twice. */
let asking = false;

/** Paid once, when all of it is done: paying by the step would pay for writing longer lists. */
export const worth = (steps: number): number => Math.min(COINS_MAX, Math.max(4, 3 + steps));

export async function makeStepRoutine(): Promise<void> {
  if (asking || !guard()) return;
  const text = typed('rttext');
  if (text.length < 4) {
    toast(t('errors.writeOutFirst'));
    return;
  }
  if (helpInstead(field<HTMLTextAreaElement>('rttext'))) return;
  let written = localSplit(text);
  // Noted before the server is asked, since `written` is filled either way afterwards.
  const byModel = !written;
  if (!written) {
    asking = true;
    written = await askForSteps(text);
    // askForSteps turns a failed request into null and doesn't throw it on, so the flag comes down
    // after that too. Left up, it would block each later press.
    asking = false;
  }
  // One step is a thing to tick, not a routine to be led through.
  if (!written || written.steps.length < 2) {
    toast(t('errors.couldNotFindSteps'));
    return;
  }
  const { name, steps } = written;
  // Taken before the tidying step joins, so that step is neither announced nor paid: three written
  // steps give worth(3) = 6 coins, though four will be run.
  const count = steps.length;
  const coins = worth(count);
  // The part of the day is read after the wait, so a chip picked while the server was reading
  // still counts. A chosen clock time only lends its part of the day: `at` stays null and no
  // reminder is set.
  const made = findRoutine(addRoutine(name, 'Care', chosenAnchor()));
  if (made) Object.assign(made, { steps: [...steps, putAway()], stepAt: 0, coins, custom: true });
  save();
  render();
  // What was written since is another routine.
  const box = field<HTMLTextAreaElement>('rttext');
  // Emptied before the repaint, and only after success. When no steps were found the function has
  // already returned, and the text is still there to be mended or tried again.
  if (box?.value.trim() === text) box.value = '';
  repaint();
  toast(t('success.stepsAdded', { count, coins }));
  // Passes on the number of steps and whether the model parted them, not the words that were
  // written.
  quietly(() => board.track?.('routine_custom', { steps: count, byModel }));
}
