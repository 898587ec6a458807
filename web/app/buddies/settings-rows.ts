// Buddies in Settings: asking somebody by their username, answering, and ending a link.
import { esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn, walkOn } from '../core/demo.ts';
import { guard } from '../frame/lock.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { checkinHTML } from './daily.ts';
import { askBuddy, type BuddyRecord, blocked, buddies, knows } from './people.ts';
import { reportButton } from './report.ts';

/** What stands in the way of the last request. */
let refusal = '';

/**
 * Looked up afresh at each use, since a refresh of the settings can put a new field in place of
 * the old one.
 */
const box = () => document.getElementById('budname') as HTMLInputElement | null;

/**
 * With the field on screen the refresh shows the line beneath it; with the pane gone a toast says
 * it instead. An empty line clears an earlier refusal.
 */
function buddySay(line: string): void {
  refusal = line;
  if (box()) refreshSettings();
  else if (line) toast(line);
}

export async function inviteBuddy(): Promise<void> {
  if (!guard()) return;
  // Kept as it was sent, to compare with the field once the answer is there.
  const typed = box()?.value ?? '';
  const line = await askBuddy(typed);
  // `line` is empty when the request went through. It is passed on even then, to take away what
  // was said about the last one.
  buddySay(line);
  if (line) return;
  // Fetched again after the refresh; the pane may also have been left while waiting, and then
  // there is no field.
  const field = box();
  // Who is quick writes the next name meanwhile.
  if (field?.value === typed) field.value = '';
  toast(t('success.buddyInviteSent'));
}

const act = (label: string, does: Markup): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" ${does}>${esc(label)}</button>`;

/**
 * Escapes the name itself, while `acts` goes in as finished markup.
 */
const rowHTML = (name: string, acts: Markup): Markup =>
  html`<li class="row"><span class="row-main"><span class="row-name">${esc(name)}</span></span>${acts}</li>`;

/**
 * An empty list draws nothing, heading and note included. The button for reporting is added to
 * each row here, so callers hand over just their own.
 */
function group(
  title: string,
  list: readonly BuddyRecord[],
  acts: (buddy: BuddyRecord) => Markup,
  note = '',
): Markup {
  if (!list.length) return NONE;
  const rows = list.map((buddy) =>
    rowHTML(buddy.name, html`${acts(buddy)}${reportButton(buddy.name, 'buddy')}`),
  );
  return html`<div class="field"><span class="label">${esc(title)}</span><ul>${rows}</ul>${note && html`<p class="fnote">${esc(note)}</p>`}</div>`;
}

/**
 * These are bare names without a record, so unblocking goes by name where the other rows use an
 * id.
 */
const blockedHTML = (): Markup =>
  blocked.length
    ? html`<div class="field"><span class="label">${esc(t('v2.buddy.blocked'))}</span><ul>${blocked.map((name) => rowHTML(name, act(t('v2.buddy.unblock'), press('unblockBuddy', name))))}</ul><p class="fnote">${esc(t('v2.buddy.unblockNote'))}</p></div>`
    : NONE;

export function buddySettingsHTML(): Markup {
  // The walkthrough shows where people are linked; who tries a demonstration could link nobody.
  if (demoOn() && !walkOn()) return NONE;
  // It was about what stands in the field: it goes with the pane, and once the two have something to do with each other.
  const typed = box()?.value;
  // Read from the field still on screen while its replacement is being built. Undefined means the
  // pane was not open, so an old refusal does not greet whoever comes back.
  if (typed === undefined || knows(typed)) refusal = '';
  // The message stays in the page, hidden while empty, because the field refers to it by
  // `aria-describedby`. A refusal also marks the field as invalid.
  const invite = html`<form class="field" ${on('submit', 'inviteBuddy')}><label for="budname">${esc(t('buddies.linkWithSomeone'))}</label><p class="fnote">${esc(t('help.buddyLinkNote'))}</p>
    <div class="fieldrow"><input class="input" id="budname" placeholder="${esc(t('placeholders.theirUsername'))}" autocomplete="off" autocapitalize="none" spellcheck="false" maxlength="40"${refusal && html` aria-invalid="true"`} aria-describedby="budsay"><button type="submit" class="btn btn--secondary">${esc(t('v2.buddy.ask'))}</button></div>
    <p class="msg msg--error" id="budsay" role="status"${!refusal && (' hidden' as Markup)}>${esc(refusal)}</p>
    <p class="fnote">${esc(t('help.buddyAcceptNote'))}</p></form>`;
  // A pending request can run either way. This picks those that wait for the other person, so none
  // shows up in the first group as well.
  const asked = (b: BuddyRecord) => b.state === 'pending' && !b.waitingOnMe;
  // Accepting is offered where the answer is this person's to give. Declining, taking back a
  // request and ending a link all go through `removeBuddy` with the id.
  return html`<h3 class="section-h">${esc(t('v2.buddy.buddies'))}</h3>${invite}
    ${group(
      t('buddies.waitingOnYou'),
      buddies.filter((b) => b.waitingOnMe),
      ({ id }) =>
        html`${act(t('v2.buddy.accept'), press('acceptBuddy', id))}${act(t('v2.buddy.no'), press('removeBuddy', id))}`,
    )}
    ${group(
      t('buddies.askedNotAnswered'),
      buddies.filter(asked),
      ({ id }) =>
        html`<span class="row-end">${esc(t('v2.buddy.waitingShort'))}</span>${act(t('buttons.cancel'), press('removeBuddy', id))}`,
    )}
    ${group(
      t('forms.linked'),
      buddies.filter((b) => b.state === 'linked'),
      ({ id }) => act(t('v2.buddy.unlink'), press('removeBuddy', id)),
      t('help.buddyPlannerNote'),
    )}
    ${checkinHTML()}
    ${blockedHTML()}`;
}
