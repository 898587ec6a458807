// The way in: signing in, making an account, and getting back in without the password. What it leaves is the sign-in
// record that the application reads.
import { type TextKey, t } from '../app/base/words.ts';
import { openApp, showClosed, showDeleted, showRecovery } from './login/after.ts';
import { fetchAhead } from './login/ahead.ts';
import { type Answer, ask, Failure, refusal, type SignedIn } from './login/ask.ts';
import { at, badField, clearMarks, field, make, say, show, toHeading } from './login/card.ts';
import { NAME, nameIsFree, nameTyped, watchName } from './login/name.ts';
import { placeCheck, tsReset, tsToken } from './login/person.ts';
import { startTheme } from './theme.ts';

const TOKEN_KEY = 'tolvek.token';
const USER_KEY = 'tolvek.user';
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/;
const SHORTEST = 8;
const YOUNGEST = 13;
const OLDEST = 130;
const LONG = 240;

interface Form {
  title: () => string;
  sub: () => string;
  go: () => string;
  /** The way to the other form, its last words in bold. */
  swap: () => [string, string];
  shown: readonly string[];
  send: () => Promise<void>;
}

const signIn = () => t('site.nav.signin');

const FORMS = {
  login: {
    title: () => t('site.login.form.title'),
    sub: () => t('site.login.form.sub'),
    go: signIn,
    swap: () => [t('site.login.form.swap_register'), t('v2.site.login.createOne')],
    shown: ['ufield', 'forgot'],
    send: enter,
  },
  register: {
    title: () => t('v2.site.login.regTitle'),
    sub: () => t('v2.site.login.regSub'),
    go: () => t('v2.site.login.regGo'),
    swap: () => [t('v2.site.login.regSwap'), signIn()],
    shown: ['ufield', 'dobfield', 'emailfield', 'consents', 'forgot'],
    send: enter,
  },
  recover: {
    title: () => t('v2.site.login.recoverTitle'),
    sub: () => t('v2.site.login.recoverSub'),
    go: () => t('v2.site.login.setNew'),
    swap: () => [t('v2.site.login.remembered'), signIn()],
    shown: ['ufield', 'codefield'],
    send: doRecover,
  },
  setnew: {
    title: () => t('v2.site.login.setNew'),
    sub: () => t('v2.site.login.setSub'),
    go: () => t('v2.site.login.setGo'),
    swap: () => [t('v2.site.login.remembered'), signIn()],
    shown: [],
    send: doSetNew,
  },
} satisfies Record<string, Form>;

type Mode = keyof typeof FORMS;

const OPTIONAL = ['ufield', 'dobfield', 'codefield', 'emailfield', 'consents', 'forgot'];

const fromHash = (): Mode => (location.hash === '#register' ? 'register' : 'login');

let mode: Mode = fromHash();
let sending = false;

/** Also after a change of language: no text of another form is ever painted over this one. */
function paint(): void {
  const form: Form = FORMS[mode];
  at('title').textContent = form.title();
  at('sub').textContent = form.sub();
  if (!sending) at('go').textContent = form.go();
  const [lead, way] = form.swap();
  at('swap').replaceChildren(make('span', {}, lead, make('b', {}, way)));
  for (const id of OPTIONAL) show(id, form.shown.includes(id));
  const fresh = mode !== 'login';
  const another = mode === 'setnew' || mode === 'recover';
  at('plabel').textContent = t(another ? 'v2.site.login.newPassword' : 'forms.password');
  field('p').autocomplete = fresh ? 'new-password' : 'current-password';
  const hint = () => t(another ? 'v2.site.login.newPasswordHint' : 'v2.site.login.passwordHint');
  field('p').placeholder = fresh ? hint() : '';
  for (const link of document.querySelectorAll<HTMLElement>('[data-form]'))
    link.hidden = link.dataset['form'] === mode;
  foldConsents();
}

function turnTo(next: Mode): void {
  mode = next;
  watchName(mode === 'register');
  say('');
  paint();
}

/** Somebody has asked for another form. The button they pressed may be gone now, or below the screen. */
function leadTo(next: Mode): void {
  turnTo(next);
  toHeading();
}

const emailTyped = (): string => field('em').value.trim().toLowerCase();

/* Signing in and making an account */

/** In whole calendar years; nothing without a date. */
function ageFromDob(dob: string): number | null {
  const [year, month, day] = dob.split('-').map(Number);
  if (!year || !month || !day) return null;
  const now = new Date();
  const had = now.getMonth() + 1 > month || (now.getMonth() + 1 === month && now.getDate() >= day);
  return now.getFullYear() - year - (had ? 0 : 1);
}

/** False once a field has been pointed at. */
function good(id: string, wrong: string | false): boolean {
  if (!wrong) return true;
  badField(id, wrong);
  return false;
}

const namedWell = (): boolean =>
  good('u', !nameTyped() && t('v2.site.login.enterName')) &&
  good('u', !NAME.test(nameTyped()) && t('v2.site.login.checkName'));

const passworded = (wrong: string): boolean => good('p', field('p').value.length < SHORTEST && wrong);

async function ready(): Promise<boolean> {
  if (!namedWell() || !passworded(t('v2.site.login.short'))) return false;
  if (mode === 'login') return true;
  const age = ageFromDob(field('dob').value);
  if (!good('dob', age === null && t('v2.age.enterDob'))) return false;
  if (!good('dob', Number(age) > OLDEST && t('v2.age.fourDigits'))) return false;
  if (!good('dob', Number(age) < YOUNGEST && t('v2.age.notYet'))) return false;
  if (!(await nameIsFree())) return good('u', t('v2.site.login.pickName'));
  const email = emailTyped();
  return (
    good('cTerms', !field('cTerms').checked && t('v2.site.login.errTerms')) &&
    good('em', !!email && !EMAIL.test(email) && t('v2.site.login.errEmail')) &&
    good('em', field('cMark').checked && !email && t('v2.site.login.errUpdates'))
  );
}

/** The link that a visitor first came by, when there was one. */
const cameBy = (): string | null =>
  /(?:^|;\s*)tolvek_via=([a-z\d-]{2,40}\.\d{9,11})(?:;|$)/.exec(document.cookie)?.[1] ?? null;

function keepSignIn({ token = '', user }: SignedIn): void {
  try {
    localStorage.setItem(USER_KEY, JSON.stringify(user ?? {}));
    localStorage.setItem(TOKEN_KEY, token);
  } catch {
    throw new Failure(t('v2.site.login.notKept'));
  }
}

/** Opens what was sent to this person while their password is at hand. It never holds a sign-in up for long. */
async function openChatKey({ user, token }: SignedIn, password: string): Promise<void> {
  const keys = globalThis.TOLVEK_E2E;
  if (!keys || !user || !token) return;
  const work = async () =>
    keys.afterSignIn(user.id, password, async (method, path, body) => {
      const { ok, said } = await ask(method, path, body, token);
      if (!ok) throw new Error(said.error || 'key');
      return said;
    });
  await Promise.race([work().catch(() => undefined), new Promise((done) => setTimeout(done, 6000))]);
}

async function enter(): Promise<void> {
  if (!(await ready())) return;
  const creating = mode === 'register';
  const [username, password, email] = [nameTyped(), field('p').value, emailTyped()];
  at('go').textContent = t(creating ? 'v2.site.login.creating' : 'v2.site.login.signingIn');
  const answer: Answer = await ask('POST', `/api/auth/${creating ? 'register' : 'login'}`, {
    username,
    password,
    turnstile: tsToken(),
    ...(creating && {
      dob: field('dob').value,
      terms: true,
      email: email || null,
      marketing: field('cMark').checked,
      via: cameBy(),
      language: globalThis.I18N?.getLanguage(),
    }),
  });
  const { ok, said } = answer;
  if (!ok && said.error === 'account-disabled') return showClosed(said);
  if (!ok) throw new Failure(refusal(answer, t('v2.site.login.wrong')));
  // biome-ignore lint/suspicious/noDocumentCookie: the cookie store isn't everywhere
  if (creating) document.cookie = 'tolvek_via=; Max-Age=0; Path=/; SameSite=Lax; Secure';
  keepSignIn(said);
  // Whoever signs up on a page in their language goes on in it.
  const named = creating && globalThis.I18N?.pathLanguage();
  if (named) void globalThis.I18N?.choose(named);
  if (!creating) {
    try {
      sessionStorage.setItem('tolvek.ga.auth', 'login');
    } catch {
      // Counted by nobody.
    }
  }
  await openChatKey(said, password);
  if (!said.recoveryCode) return openApp();
  showRecovery(said.recoveryCode, creating && !!email, {
    username: said.user?.username ?? username,
    ...(creating && email && { email, sent: said.emailSent === true, written: said.written === true }),
  });
}

/* Getting back in */

async function doRecover(): Promise<void> {
  const code = field('code').value;
  const wrongCode = !code.trim() && t('v2.site.login.enterCode');
  if (!good('u', !nameTyped() && t('v2.site.login.enterName')) || !good('code', wrongCode)) return;
  if (!passworded(t('v2.site.login.newShort'))) return;
  const password = field('p').value;
  at('go').textContent = t('v2.site.login.checking');
  const sent = { username: nameTyped(), code, password, turnstile: tsToken() };
  const answer = await ask('POST', '/api/auth/recover', sent);
  const { ok, said } = answer;
  if (!ok && said.error === 'account-disabled') return showClosed(said);
  if (!ok) throw new Failure(refusal(answer, t('v2.site.login.codeWrong')));
  keepSignIn(said);
  await openChatKey(said, password);
  showRecovery(said.recoveryCode ?? '', false);
}

async function askResetMail(): Promise<void> {
  const email = prompt(t('v2.site.login.resetAsk'))?.trim().toLowerCase();
  if (!email) return;
  try {
    const { said } = await ask('POST', '/api/auth/reset/request', { email });
    say(t(said.written ? 'v2.email.written' : 'v2.site.login.resetSent'), 'good');
  } catch (error) {
    say((error as Failure).message);
  }
}

/** From the link of a mail. */
const resetToken = /[?&]reset=([A-Za-z\d_-]+)/.exec(location.search)?.[1] ?? '';

async function doSetNew(): Promise<void> {
  if (!passworded(t('v2.site.login.passwordHint'))) return;
  const answer = await ask('POST', '/api/auth/reset/confirm', {
    token: resetToken,
    password: field('p').value,
  });
  if (!answer.ok) throw new Failure(refusal(answer, t('v2.site.login.expired')));
  try {
    // Every sign-in of the account has ended, this browser's too.
    localStorage.removeItem(TOKEN_KEY);
  } catch {
    // There was none.
  }
  location.replace(`${location.pathname}#reset-done`);
}

/* The page */

async function send(event: Event): Promise<void> {
  event.preventDefault();
  if (sending) return;
  const go = at<HTMLButtonElement>('go');
  say('');
  const focused = go === document.activeElement;
  sending = go.disabled = true;
  try {
    await FORMS[mode].send();
  } catch (error) {
    say(error instanceof Failure ? error.message : t('v2.site.login.wrong'));
    tsReset();
  }
  sending = go.disabled = false;
  if (!go.isConnected) return;
  go.textContent = FORMS[mode].go();
  // A button that rests loses the focus.
  if (focused && document.activeElement === document.body) go.focus({ preventScroll: true });
}

function swap(): void {
  // A page that arrives afresh has none of this form left in it.
  if (mode === 'recover' || mode === 'setnew') {
    location.replace(location.pathname);
    return;
  }
  const next = mode === 'login' ? 'register' : 'login';
  history.replaceState(history.state, '', location.pathname + (next === 'register' ? '#register' : ''));
  leadTo(next);
}

/** A long text is folded to a few lines. Its words may arrive after the page. */
function foldConsents(): void {
  for (const text of document.querySelectorAll<HTMLElement>('#consents .check > span')) {
    if ((text.textContent ?? '').length < LONG || text.dataset['long']) continue;
    text.dataset['long'] = 'yes';
    text.classList.add('folded');
    const more = make('button', { type: 'button', className: 'btn btn--tertiary btn--small' });
    // The page's words may still be on their way, and change with its language.
    const label = () => {
      const key = text.classList.contains('folded') ? 'v2.site.login.readAll' : 'v2.site.login.readLess';
      more.dataset['i18n'] = key;
      more.textContent = t(key);
    };
    more.addEventListener('click', () => {
      text.classList.toggle('folded');
      label();
    });
    label();
    text.parentElement?.after(more);
  }
}

function emailChanged(): void {
  const blank = !emailTyped();
  show('markHint', blank);
  if (blank) field('cMark').checked = false;
}

function signedIn(): boolean {
  try {
    return !!localStorage.getItem(TOKEN_KEY);
  } catch {
    return false;
  }
}

/** What happened before somebody came here. It is said again once the page's words are there. */
function greet(key: TextKey): void {
  turnTo('login');
  let said = t(key);
  say(said, 'good');
  globalThis.I18N?.onChange(() => {
    if (at('msg').textContent !== said) return;
    said = t(key);
    say(said, 'good');
  });
  history.replaceState(history.state, '', location.pathname);
}

function start(): void {
  field('dob').max = new Date().toISOString().slice(0, 10);
  startTheme();
  globalThis.TOLVEK_SKY?.paint(document.documentElement, globalThis.TOLVEK_SKY.current());
  globalThis.I18N?.onChange(() => {
    if (at('go')) paint();
  });
  // The page comes in a language, with its words. Until it is known which one is chosen, it stays in that.
  const { lang } = document.documentElement;
  if (lang !== 'en') void globalThis.I18N?.apply(lang, undefined, { persist: false, fromPath: true });
  void globalThis.I18N?.init();
  at('card').addEventListener('submit', send);
  at('card').addEventListener('input', clearMarks);
  field('em').addEventListener('input', emailChanged);
  at('swap').addEventListener('click', swap);
  at('forgot').addEventListener('click', () => leadTo('recover'));
  at('byMail').addEventListener('click', askResetMail);
  addEventListener('hashchange', () => {
    if ((mode === 'login' || mode === 'register') && fromHash() !== mode) leadTo(fromHash());
  });
  placeCheck(at('go'));
  // The way back through the browser's history shows the next person neither a name nor a code.
  addEventListener('pagehide', () => at('card').replaceChildren());
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted) location.reload();
  });

  if (resetToken) turnTo('setnew');
  else if (location.hash === '#reset-done') greet('v2.site.login.resetDone');
  else if (signedIn()) openApp();
  else if (location.hash === '#deleted') {
    showDeleted();
    history.replaceState(history.state, '', location.pathname);
  }
  // From another device, or with a new password.
  else if (location.hash === '#signed-out') greet('v2.server.signedOut');
  else turnTo(fromHash());
  fetchAhead();
}

start();
