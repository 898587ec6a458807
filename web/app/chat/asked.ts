// What others ask of this person while they work: whether to look in on them, and now and then how it is going.

import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { api } from '../core/sync/api.ts';
import { askCalmly } from '../frame/calmly.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { openChat, openMailbox } from './act.ts';
import { type AskedOfMe, loadSessCheck, sc, sessCheckOn, sessCheckStop } from './checks.ts';

/** Asks and nudges that this device has put up. */
const scShown = new Set<string>();

/**
 * Questions are remembered as "a" and the id, nudges as "n", the id and the number of pings. So a
 * question comes up once in the life of the page, while a nudge returns with each higher count:
 * n7:2 doesn't hold back n7:3.
 */
const nextAsked = () => sc.forMe.find(({ id, status }) => status === 'asked' && !scShown.has(`a${id}`));
const nextNudge = () =>
  sc.forMe.find(
    ({ id, status, pings, seenPing }) =>
      status === 'yes' && pings > seenPing && !scShown.has(`n${id}:${pings}`),
  );

/**
 * Looks both up again rather than being handed them, as the checks may have changed by the time it
 * is run. One sheet is put up at a time, a question before a nudge, and it is marked as shown
 * first so that the next load doesn't bring it again.
 */
function prompt(): void {
  const asked = nextAsked();
  const nudge = nextNudge();
  if (asked) {
    scShown.add(`a${asked.id}`);
    openSessCheckAsk(asked);
  } else if (nudge) {
    scShown.add(`n${nudge.id}:${nudge.pings}`);
    openSessCheckNudge(nudge);
  }
}

/** The question that stands open. */
let open = '';
const isAnswered = (): boolean =>
  sc.saidNo.includes(open) || sc.forMe.some(({ id, status }) => id === open && status === 'yes');

/** Called whenever the checks were loaded. */
export function scPartnerPrompts(): void {
  // On another device of theirs.
  if (open && isAnswered()) {
    open = '';
    closeOverlay('sessask');
  }
  // Tested here and handed on too, so that the same condition can be asked again later, when the
  // question may have been answered or shown.
  const may = () => sessCheckOn() && !!(nextAsked() || nextNudge());
  if (may()) askCalmly('look in', prompt, { may, working: true });
}

/**
 * Questions and nudges share one sheet id, so one close action serves both. The empty status line
 * at the end is where sessCheckAnswer reports an answer that failed.
 */
const scAskSheet = (title: string, text: string, acts: Markup): void =>
  mountSheet(
    'sessask',
    () => html`<section class="sheet ask" id="sessasksheet" aria-labelledby="sessaskt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="sessaskt">${esc(title)}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'sessask')}>${icon('x')}</button></div>
    <p>${esc(text)}</p><div class="stack">${acts}<p class="msg" id="sessasksay" role="status"></p></div></section>`,
  );

const way = (look: 'primary' | 'secondary' | 'tertiary', label: string, act: Markup): Markup =>
  html`<button type="button" class="btn btn--${esc(look)} btn--full" ${act}>${esc(label)}</button>`;

function openSessCheckAsk({ id, user: { name }, group, groupTitle }: AskedOfMe): void {
  const { every } = sc;
  // Remembered so that a later load can tell that this question was answered elsewhere and close
  // the sheet.
  open = id;
  scAskSheet(
    t('v2.sessCheck.askTitle', { name }),
    group
      ? t('v2.sessCheck.askBodyGroup', { name, every, group: groupTitle })
      : t('v2.sessCheck.askBody', { name, every }),
    html`${way('primary', t('v2.sessCheck.yes'), press('sessCheckAnswer', id, true))}${way('secondary', t('v2.sessCheck.notNow'), press('sessCheckAnswer', id, false))}`,
  );
}

function openSessCheckNudge({
  id,
  user: { name },
  group,
  groupTitle,
  chatId,
  pings,
  paused,
}: AskedOfMe): void {
  // A nudge is no open question. Its status is already 'yes', so with its id kept here the next
  // load would take it for answered and close the sheet.
  open = '';
  const path = `/api/checkin/session/${encodeURIComponent(id)}/seen`;
  // Nothing waits for this. If it fails, scShown still keeps the same nudge from coming up again
  // on this page.
  void api(path, { method: 'POST', body: { ping: pings } }).catch(() => undefined);
  // The time is worked out from the pings: 3 of them at an interval of 20 make 60 minutes.
  const min = pings * sc.every;
  scAskSheet(
    t('v2.sessCheck.nudgeTitle', { name }),
    t(paused ? 'v2.sessCheck.nudgePaused' : 'v2.sessCheck.nudgeBody', { name, min }),
    html`${way('primary', t('v2.sessCheck.message', { name: (group && groupTitle) || name }), press('sessCheckMessage', chatId))}
    ${way('secondary', t('v2.sessCheck.later'), press('closeOverlay', 'sessask'))}
    ${way('tertiary', t('v2.sessCheck.stopChecking'), press('stopCheckingIn', id))}`,
  );
}

/** An answer that didn't arrive leaves the question open: nobody is thanked for a yes that nobody heard. */
export async function sessCheckAnswer(id: string, yes: boolean): Promise<void> {
  const sheet = openPanel('sessask');
  const line = sheet?.querySelector<HTMLElement>('#sessasksay');
  const path = `/api/checkin/session/${encodeURIComponent(id)}/answer`;
  let status: unknown;
  try {
    ({ status } = await api(path, { method: 'POST', body: { yes } }));
  } catch {
    if (line) line.textContent = t('v2.chat.failed');
    return;
  }
  closeOverlay('sessask');
  // Tested before the yes, because a session may have ended by the time the yes arrives, and then
  // no checking is promised. A no closes the sheet without a toast.
  if (status === 'over') toast(t('v2.sessCheck.over'));
  else if (yes) toast(t('v2.sessCheck.youSaidYes', { every: sc.every }));
  await loadSessCheck();
}

export async function sessCheckMessage(chat: string): Promise<void> {
  closeOverlay('sessask');
  // The mailbox comes first: it sets the view to the list, which would undo a chat opened before
  // it. Without a chat id the list is where it ends.
  openMailbox();
  if (chat) await openChat(chat);
}

export function stopCheckingIn(id: string): void {
  closeOverlay('sessask');
  void sessCheckStop(id);
}
