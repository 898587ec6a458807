// What stands in the card once somebody is in, or cannot be.
import { t, uiLocale } from '../../app/base/words.ts';
import type { Said } from './ask.ts';
import { at, make, toHeading } from './card.ts';

export const openApp = (): void => location.assign('/app.html');

/**
 * The try also covers a browser that offers no `navigator.clipboard`: reading `writeText` from
 * undefined throws and lands in the same catch. The fallback selects the code and uses the older
 * copy command. Even when that returns false, the selection stays, so the person can copy by hand.
 */
async function copied(code: HTMLElement): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(code.textContent ?? '');
    return true;
  } catch {
    getSelection()?.selectAllChildren(code);
    return document.execCommand('copy');
  }
}

export interface Shown {
  username?: string;
  email?: string;
  sent?: boolean;
  written?: boolean;
}

/** The recovery code, shown this once and kept nowhere. `reachable`: there is an address on the account. */
export function showRecovery(
  code: string,
  reachable: boolean,
  { username, email, sent, written }: Shown = {},
): void {
  const title = at('title');
  title.textContent = t('v2.site.login.recT');
  at('sub').textContent = t(reachable ? 'v2.site.login.recSubEmail' : 'v2.site.login.recSub');
  // `translate: false` keeps a browser's page translation from altering the code.
  const shown = make('code', { id: 'recCode', translate: false }, code);
  const copy = make('button', { type: 'button', id: 'recCopy', className: 'btn btn--secondary btn--full' });
  copy.textContent = t('v2.site.login.recCopy');
  // Said as well: a button that changes its words does so in silence.
  const said = make('p', { className: 'vh', role: 'status' });
  copy.addEventListener('click', async () => {
    const done = await copied(shown);
    copy.textContent = t(done ? 'v2.site.login.recCopied' : 'v2.site.login.recSelected');
    said.textContent = copy.textContent;
    // Only a success goes back to the first wording, after 1.5 seconds. After a failure the button
    // goes on saying that the code is selected, which is what the person has to act on.
    if (done)
      setTimeout(() => {
        copy.textContent = t('v2.site.login.recCopy');
      }, 1500);
  });
  const go = make('button', { type: 'button', id: 'recGo', className: 'btn btn--primary btn--full' });
  go.textContent = t('v2.site.login.recGo');
  go.addEventListener('click', openApp);
  // At most two notes: the username, then one about the mail. `written` wins over `sent`, so an
  // email with both set gives only the `written` sentence. Without an email neither flag has any
  // effect.
  const notes: string[] = [];
  if (username) notes.push(t('v2.site.login.yourUser', { username }));
  if (email && written) notes.push(t('v2.email.written'));
  else if (email) notes.push(t(sent ? 'v2.site.login.mailSent' : 'v2.site.login.mailNotSent', { email }));
  const icon = make('img', { src: '/icon-64.webp', width: 64, height: 64, alt: '' });
  const mark = make(
    'a',
    { className: 'brand', href: '/', translate: false },
    icon,
    make('span', {}, 'Tolvek'),
  );
  const above = [
    mark,
    make('p', {}, t('v2.landing.taglinePlain2')),
    ...notes.map((note) => make('p', { className: 'fnote' }, note)),
  ];
  replaceForm([shown, make('div', { className: 'acts' }, copy, go), said], above);
}

/** Everything around the heading. A reader hears the new heading first. */
function replaceForm(below: Node[], above: Node[] = []): void {
  // Callers set the title and sub line first, since the header is the one old child that is kept:
  // it is looked up before the children are replaced, then put back between the two groups.
  // Everything else in the card goes. Focus moves last, because the heading must be back in the
  // document to receive it.
  const card = at('card');
  const head = card.querySelector('header') as HTMLElement;
  card.replaceChildren(...above, head, ...below);
  toHeading();
}

/** To somebody who has just deleted their account. The page's words may still be on their way. */
export function showDeleted(): void {
  const says = <E extends HTMLElement>(
    element: E,
    key: `v2.suspend.${'back' | 'deletedBody' | 'deletedTitle'}`,
  ): E => {
    element.dataset['i18n'] = key;
    element.textContent = t(key);
    return element;
  };
  says(at('title'), 'v2.suspend.deletedTitle');
  says(at('sub'), 'v2.suspend.deletedBody');
  const back = make('a', { className: 'btn btn--secondary btn--full', href: '/' });
  replaceForm([make('div', { className: 'acts' }, says(back, 'v2.suspend.back'))]);
}

/** A closed account has a screen of its own, from which only the site leads on. */
export function showClosed({ state = 'closed', until, at: when, note }: Said): void {
  // Gives an empty string for a missing or unreadable date, so that callers can use the result as
  // a test and drop the whole line instead of showing "Invalid Date".
  const day = (text: string | undefined, time = false): string => {
    const date = new Date(text ?? '');
    if (Number.isNaN(date.getTime())) return '';
    const shown = date.toLocaleDateString(uiLocale());
    return time
      ? `${shown} ${date.toLocaleTimeString(uiLocale(), { hour: '2-digit', minute: '2-digit' })}`
      : shown;
  };
  const lines: string[] = [];
  // Stays empty for a suspension, which therefore gets neither the mail link nor the line about a
  // mistake.
  let contact = '';
  if (state === 'suspended') {
    at('title').textContent = t('v2.suspend.title');
    lines.push(t('v2.suspend.body'));
    if (day(until)) lines.push(t('v2.suspend.until', { date: day(until, true) }));
  } else if (state === 'deletion') {
    at('title').textContent = t('v2.suspend.goingTitle');
    lines.push(t('v2.suspend.goingBody'));
    if (day(when)) lines.push(t('v2.suspend.goingWhen', { date: day(when) }));
    contact = t('v2.suspend.getInTouch');
  } else {
    at('title').textContent = t('v2.suspend.closedTitle');
    if (note) lines.push(note);
    if (day(when)) lines.push(t('v2.suspend.closedOn', { date: day(when) }));
    contact = t('v2.suspend.getInTouch');
  }
  // The header survives `replaceForm`, so its sub line would still show earlier words above the
  // paragraphs built here.
  at('sub').hidden = true;
  const address = globalThis.TOLVEK_CONTACT;
  const acts = make('div', { className: 'acts' });
  if (contact && address) {
    // Has to be added before `lines` is turned into paragraphs at the end. It appears only
    // together with the mail link, and not for a deletion.
    if (state !== 'deletion') lines.push(t('v2.suspend.mistake'));
    acts.append(
      make(
        'a',
        {
          className: 'btn btn--secondary btn--full',
          href: `mailto:${address}?subject=${encodeURIComponent('Tolvek account')}`,
        },
        contact,
      ),
    );
  }
  acts.append(make('a', { className: 'btn btn--tertiary btn--full', href: '/' }, t('v2.suspend.back')));
  replaceForm([...lines.map((line) => make('p', {}, line)), acts]);
}
