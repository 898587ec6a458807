// Whom to ask to look in on this session.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { api } from '../core/sync/api.ts';
import { closeOverlay, mountSheet, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { loadSessCheck, sc, sessCheckOn } from './checks.ts';
import { fetchList } from './load.ts';
import { chatError, codeOf, sayHTML } from './says.ts';
import { chatList } from './state.ts';

/** "p:" and a person's id, or "g:" and a group's. */
let scPick: readonly string[] = [];
/**
 * Why the last asking failed. Empty means that it didn't, and `sessCheckAsk` decides by that
 * whether to close the sheet.
 */
let said = '';
let asking = false;

/**
 * The key carries its kind in front, so people and groups share one list of picks and can't
 * collide on the same number.
 */
function choiceHTML(key: string, name: string, sub = ''): Markup {
  const on = scPick.includes(key);
  return html`<li><button type="button" class="togpick" aria-pressed="${esc(String(on))}" ${press('sessCheckToggle', key)}><span class="row-main"><span class="row-name">${esc(name)}</span>${sub && html`<span class="row-meta">${esc(sub)}</span>`}</span>${on && icon('check')}</button></li>`;
}

const listHTML = (title: string, rows: readonly Markup[]): Markup =>
  rows.length
    ? html`<section class="region"><h3 class="section-h">${esc(title)}</h3><ul>${rows}</ul></section>`
    : NONE;

function scPickHTML(): Markup {
  const { every, mine } = sc;
  // Somebody who said no can be asked again. Those who said yes or haven't answered are left out,
  // but a group is offered even if members of it were already asked.
  const asked = new Set(mine.filter(({ status }) => status !== 'no').map(({ partner }) => partner.id));
  const people = (chatList?.dms ?? [])
    .filter((dm) => !asked.has(dm.with.id))
    .map((dm) => choiceHTML(`p:${dm.with.id}`, dm.with.name));
  const groups = (chatList?.groups ?? []).map(({ chatId, title, members }) =>
    choiceHTML(`g:${chatId}`, title, nameList(members)),
  );
  // With nobody to offer, the sheet shows one sentence and drops the foot with the button.
  const some = people.length + groups.length > 0;
  const body = some
    ? html`<p>${esc(t('v2.sessCheck.pickSub', { every }))}</p>${listHTML(t('v2.chat.buddies'), people)}${listHTML(t('v2.chat.groups'), groups)}`
    : html`<p>${esc(t('v2.sessCheck.nobody'))}</p>`;
  return html`<span class="grab"></span><div class="sheet-head"><h2 id="sesscheckt">${esc(t('v2.sessCheck.pickTitle'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'sesscheck')}>${icon('x')}</button></div>
  <div class="sheet-body">${body}</div>
  ${some && html`<div class="sheet-foot">${sayHTML('scpicksay', said)}<button type="button" class="btn btn--primary btn--full"${(!scPick.length || asking) && (' disabled' as Markup)} ${press('sessCheckAsk')}>${esc(t('v2.sessCheck.ask'))}</button><p class="fnote">${esc(t('v2.sessCheck.privacy'))}</p></div>`}`;
}

const paint = (): void => repaintSheet('sesscheck', () => scPickHTML());

export async function openSessCheckPick(): Promise<void> {
  if (!sessCheckOn()) return;
  if (!sess) {
    toast(t('v2.sessCheck.noSession'));
    return;
  }
  // The last pick and its message don't carry over. This comes before the wait for the list, which
  // may fail: then the sheet opens with the list held so far.
  scPick = [];
  said = '';
  await fetchList().catch(() => undefined);
  mountSheet(
    'sesscheck',
    () =>
      html`<section class="sheet sheet--framed" id="sesschecksheet" aria-labelledby="sesscheckt">${scPickHTML()}</section>`,
  );
}

export function sessCheckToggle(key: string): void {
  scPick = scPick.includes(key) ? scPick.filter((each) => each !== key) : [...scPick, key];
  paint();
}

/**
 * Looked up before `chatError`, which has no sentence of its own for `tooMany` or `noSession` and
 * would fall back to a general one.
 */
const SAYS = {
  tooMany: 'v2.sessCheck.tooMany',
  noSession: 'v2.sessCheck.noSession',
  notLinked: 'v2.chat.notLinked',
} as const;

export async function sessCheckAsk(): Promise<void> {
  if (!scPick.length || asking) return;
  // Takes the mark off again and turns the rest into numbers: from 'p:12' and 'g:3' come people
  // [12] and groups [3].
  const idsOf = (mark: string) =>
    scPick.filter((key) => key.startsWith(mark)).map((key) => Number(key.slice(mark.length)));
  // Set before the first wait, so a second press meanwhile returns at the top. The repaint
  // disables the button too.
  asking = true;
  said = '';
  paint();
  try {
    const body = { people: idsOf('p:'), groups: idsOf('g:') };
    await api('/api/checkin/session/ask', { method: 'POST', body });
  } catch (error) {
    const code = codeOf(error);
    // `hasOwn` keeps a code that happens to be named like something every object inherits from
    // being taken for a sentence.
    said = t(Object.hasOwn(SAYS, code) ? SAYS[code as keyof typeof SAYS] : chatError(error));
  }
  asking = false;
  paint();
  // After a refusal the sheet stays open with its picks, so asking again needs no new choice.
  if (said) return;
  closeOverlay('sesscheck');
  toast(t('v2.sessCheck.sent'));
  // Brings the new asks into `sc.mine` at once, without waiting for the next round of the watch.
  await loadSessCheck();
}
