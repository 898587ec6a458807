// What has to be set up on each device by itself: installing, permissions, the place, blocking. Only steps that do
// something on this one are shown.
import { board } from '../base/board.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { type TextKey, t, tHtml } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { deviceKind, installedApp } from '../core/device-kind.ts';
import { ask, desktopApp, linuxDesktop, macDesktop, nativeApp } from '../core/host.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { desktopAppsLine } from '../devices/blocking.ts';
import { focusStateNow, refreshFocusState } from '../devices/hold.ts';
import { installStepHTML } from '../devices/install.ts';
import { apkOffered, canHave, desktopOffer, fileOf, OFFER_WORDS } from '../devices/offers.ts';
import { declinePiece } from '../devices/piece.ts';
import { shortcutsHTML } from '../devices/shortcuts.ts';
import { micState, refreshMicState } from '../frame/dictation.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { tzName } from '../frame/zone.ts';
import { notifAskHTML } from '../notices/settings.ts';
import { locFieldHTML } from '../places/field.ts';
import { hushSample } from '../sound/sample.ts';
import { showScreen } from './screen.ts';

/**
 * Milliseconds between the end of a skipped walk and the sheet that says where to find it again.
 */
const AFTER_MS = 350;

/**
 * The title and line are worked out when the list is built, but body is a function, so a step's
 * markup is made only when showSetup reaches it and shows the state of that moment. The id is what
 * setupList filters by.
 */
interface Step {
  id: string;
  title: string;
  line?: string;
  body: () => Markup;
}

/**
 * The Windows words are also the fallback, used whenever neither macDesktop nor linuxDesktop
 * holds. K keeps the three keys as types, so t still gets a key that the compiler has checked.
 */
const onSystem = <K extends TextKey>(win: K, mac: K, linux: K): K =>
  macDesktop() ? mac : linuxDesktop() ? linux : win;

/** Until somebody says where they are, their clock is all that tells. */
const placeHere = (): string => S.place || tzName().replaceAll('_', ' ') || t('common.unknown');

function placeHTML(): Markup {
  const place = placeHere();
  const said = esc(t('setup.device.detected', { place }));
  // The name is made bold after the whole sentence was escaped, so the search has to be for the
  // escaped name: whatever esc changes in it was changed in the sentence as well. The replacement
  // is a function because in a replacement string a dollar sign can have a special meaning. The
  // cast is needed as replace gives back a plain string.
  const line = said.replace(esc(place), (name) => `<b>${name}</b>`) as Markup;
  return html`<p>${line}</p>
    <input class="input" id="setupcity" autocomplete="address-level2" aria-label="${esc(t('forms.location'))}" placeholder="${esc(t('forms.typeYourCity'))}" value="${esc(S.place)}" ${on('input', 'setYou', 'place', VALUE)}>
    <button type="button" class="btn btn--secondary btn--full" ${press('askPrecisePlace', ELEMENT)}>${esc(t('buttons.useMyLocation'))}</button>`;
}

const soundHTML = (): Markup =>
  html`<div class="stack"><button type="button" class="btn btn--secondary btn--full" ${press('setupSound', true)}>${esc(t('buttons.yesChooseForMe'))}</button>
    <button type="button" class="btn btn--secondary btn--full" ${press('setupSound', false)}>${esc(t('buttons.noSound'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" id="sndTry" ${press('setupSoundTry')}>${esc(t('buttons.hearItFirst'))}</button></div><p class="fnote">${esc(t('help.soundChangeableNote'))}</p>`;

function micAskHTML(): Markup {
  const state = micState();
  if (state === 'unasked')
    return html`<button type="button" class="btn btn--secondary" ${press('askMic', ELEMENT as HTMLButtonElement)}>${esc(t('buttons.askMeNow'))}</button>`;
  // Looked up by the state that is left once 'unasked' has returned. The values are typed as plain
  // strings, so the cast below names one of the three keys just to satisfy t; which one is used is
  // decided by the state.
  const said = {
    unsupported: 'v2.capture.unsupported',
    blocked: 'v2.capture.denied',
    on: 'v2.setup.perms.micOn',
  };
  return html`<p class="fnote">${esc(t(said[state] as 'v2.setup.perms.micOn'))}</p>`;
}

const permsHTML = (): Markup => {
  const desk = deviceKind() === 'desktop';
  const row = (title: string, note: string, control: Markup) =>
    html`<div class="field" role="group" aria-label="${esc(title)}"><span class="label">${esc(title)}</span><p class="fnote">${esc(note)}</p>${control}</div>`;
  return html`${row(t('v2.setup.perms.notifyT'), t(desk ? 'v2.setup.perms.notifyDesk' : 'v2.setup.perms.notifyB'), notifAskHTML())}${row(t('v2.setup.perms.voiceT'), t(desk ? 'v2.setup.perms.voiceDesk' : 'v2.setup.perms.voiceB'), micAskHTML())}
    <p class="fnote">${esc(t('v2.setup.perms.both'))}</p>${locFieldHTML()}`;
};

/**
 * What is passed as does lands inside the opening tag, so it has to be attributes, such as press
 * gives, and not content.
 */
const button = (label: string, does: Markup): Markup =>
  html`<button type="button" class="btn btn--secondary btn--full" ${does}>${esc(label)}</button>`;

const blockingStep = (): Step => ({
  id: 'native',
  title: t('setup.device.androidBlock.t'),
  line: t('setup.device.androidBlock.b'),
  body: () => button(t('buttons.setUpBlocking'), press('openNativeSetup')),
});

function deskLoginHTML(): Markup {
  // Read again at each paint. deskLogin refreshes this state and then repaints, which is how the
  // button gives way to the sentence. While no state is there yet, the button shows.
  if (focusStateNow()?.atLogin)
    return html`<p>${esc(t(onSystem('v2.setup.device.deskLogin.on', 'v2.mac.loginOn', 'v2.linux.loginOn')))}</p>`;
  return button(
    t(onSystem('v2.setup.device.deskLogin.btn', 'v2.mac.loginBtn', 'v2.linux.loginBtn')),
    press('deskLogin', ELEMENT),
  );
}

/**
 * The cast puts kind into the class name unescaped, which holds because its type allows two fixed
 * words and nothing else.
 */
const extensionLink = (kind: 'secondary' | 'tertiary', label: string): Markup =>
  html`<a class="btn btn--${kind as Markup} btn--full" href="/extension.html" target="_blank" rel="noopener">${esc(label)}</a>`;

/** What can be had for this computer, or for this browser. */
function programStep(): Step[] {
  const offer = desktopOffer();
  // An extension that is already linked is not offered again, neither as a step nor as the link
  // under the program.
  const extension = canHave('ext') && !dev().extLinked;
  // A program for this computer goes first, with the extension as a quieter link below it. Without
  // a program the extension gets a step of its own, and with neither the list is empty and the
  // walk one step shorter.
  if (offer)
    return [
      {
        id: 'program',
        title: t(OFFER_WORDS[offer].get),
        line: t(OFFER_WORDS[offer].recommend),
        body: () =>
          html`<div class="stack"><a class="btn btn--secondary btn--full" href="${esc(fileOf(offer))}" download>${esc(t(OFFER_WORDS[offer].btn))}</a>${extension && extensionLink('tertiary', t('v2.setup.piece.exe.alt'))}</div>`,
      },
    ];
  if (!extension) return [];
  return [
    {
      id: 'extension',
      title: t('setup.device.extension.t'),
      line: t('setup.device.extension.b'),
      body: () => extensionLink('secondary', t('buttons.openTheSetupPage')),
    },
  ];
}

/** Fixed when the walk opens: a name that is typed on its step doesn't shorten it. */
let named = false;
/**
 * Fixed in begin like the name, so the sound step can't come or go while the walk is open.
 */
let sounded = false;
/**
 * While this holds, the walk is the blocking step alone, and its buttons press focusSetupDone and
 * focusSetupSkip instead of finishSetup.
 */
let only = false;
/**
 * Place in setupList(), counted from 0. It is kept as a number and not as a step, because the list
 * is built anew at each paint.
 */
let at = 0;

const installStep = (): Step => {
  const app = apkOffered();
  return {
    id: 'install',
    title: t(app ? 'setup.device.install.tApp' : 'setup.device.install.tHome'),
    line: t(app ? 'setup.device.install.bApp' : 'setup.device.install.bHome'),
    body: installStepHTML,
  };
};

const commonSteps = (): Step[] => [
  {
    id: 'name',
    title: t('setup.device.name.t'),
    line: t('setup.device.name.b'),
    // The maxlength repeats the 40 that acctName cuts to, so the two have to change together. The
    // field has no label of its own and takes its name from the screen's title.
    body: () =>
      html`<input class="input" id="setupname" autocomplete="given-name" maxlength="40" aria-labelledby="setuptitle" placeholder="${esc(t('forms.yourFirstName'))}" value="${esc(S.name)}" ${on('input', 'acctName', VALUE)}>`,
  },
  { id: 'place', title: t('setup.device.place.t'), line: t('setup.device.place.b'), body: placeHTML },
  { id: 'sound', title: t('setup.device.sound.t'), line: t('setup.device.sound.b'), body: soundHTML },
  { id: 'perms', title: t('v2.setup.perms.t'), line: t('v2.setup.perms.b'), body: permsHTML },
];

const iosSteps = (): Step[] => [
  { id: 'shortcuts', title: t('setup.device.shortcuts.t'), body: shortcutsHTML },
  {
    id: 'ios_block',
    title: t('setup.device.iosBlock.t'),
    line: t('setup.device.iosBlock.b'),
    // This step is only its title and line; there is nothing to press but the walk's own buttons.
    body: () => NONE,
  },
];

const desktopAppSteps = (): Step[] => [
  {
    id: 'apps',
    title: t(macDesktop() ? 'v2.mac.appsT' : 'v2.setup.device.deskApps.t'),
    line: t(onSystem('v2.desktop.blockNote2', 'v2.mac.blockNote', 'v2.linux.blockNote')),
    body: () => html`${desktopAppsLine()}${button(t('buttons.appsToBlock'), press('openNativeApps'))}`,
  },
  {
    id: 'login',
    title: t(onSystem('v2.setup.device.deskLogin.t', 'v2.mac.loginT', 'v2.linux.loginT')),
    line: t('v2.setup.device.deskLogin.b'),
    body: deskLoginHTML,
  },
];

/** Everything that this device can be set up with. */
function setupStepsAll(): Step[] {
  if (only) return [blockingStep()];
  const kind = deviceKind();
  // A desktop gets no install step: its own app brings the steps for apps and login, a browser
  // gets what programStep finds. Any kind that is neither desktop nor android falls through to the
  // iOS steps below.
  if (kind === 'desktop') return [...commonSteps(), ...(desktopApp() ? desktopAppSteps() : programStep())];
  const install = installedApp() ? [] : [installStep()];
  // Only the installed app can hold others shut.
  const own = kind === 'android' ? (nativeApp() ? [blockingStep()] : []) : iosSteps();
  return [...install, ...commonSteps(), ...own];
}

/**
 * An Android browser without the installed app starts with five steps: install, name, place, sound
 * and perms. With a name known and the account not yet onboarded, name and sound drop out and
 * three are left. The count and the dots go by this shorter list.
 */
const setupList = (): Step[] =>
  setupStepsAll().filter(({ id }) => !(id === 'name' && named) && !(id === 'sound' && sounded));

export function showSetup(): void {
  const steps = setupList();
  // The list can shrink between two paints, for instance when the extension gets linked meanwhile.
  // With at on 4 and four steps left, this gives 3. The list is never empty, since place and
  // perms, or the blocking step alone, are not filtered out.
  at = Math.min(at, steps.length - 1);
  const step = steps[at] as Step;
  const last = at === steps.length - 1;
  // Both ends of the walk go through finishSetup, and its argument says whether it was skipped:
  // false from the last step, true from the button that leaves.
  const done = only ? press('focusSetupDone') : last ? press('finishSetup', false) : press('setupNext');
  const leave = only ? press('focusSetupSkip') : press('finishSetup', true);
  // Skipping is offered on the first step only. From the second on, Back stands in its place.
  const second =
    at > 0
      ? html`<button type="button" class="btn btn--tertiary" ${press('setupBack')}>${esc(t('buttons.back'))}</button>`
      : html`<button type="button" class="btn btn--tertiary" ${leave}>${esc(t('buttons.skipSetupForNow'))}</button>`;
  showScreen('setup', showSetup, {
    view: 'device',
    step: `device ${step.id}`,
    head: html`<span>${tHtml('setup.device.count', { n: at + 1, total: steps.length })}</span>`,
    title: step.title,
    line: step.line,
    body: step.body(),
    dots: { at, of: steps.length },
    note: t('help.runSetupAgainNote'),
    foot: html`${second}<button type="button" class="btn btn--primary" ${done}>${esc(t(last ? 'buttons.doneLetsGo' : 'buttons.next'))}</button>`,
  });
}

function begin(blockingOnly: boolean): void {
  // A name of nothing but spaces counts as none, so its step is still shown.
  named = !!S.name.trim();
  // Setup has just decided it.
  sounded = !S.onboarded;
  only = blockingOnly;
  at = 0;
  // What the browser was told on another day needs no second asking.
  void refreshMicState();
  showSetup();
}

export const openSetup = (): void => begin(false);
export const openFocusSetup = (): void => begin(true);

export function setupNext(): void {
  hushSample();
  // Stops at the last step and never ends the walk; that is left to finishSetup.
  at = Math.min(at + 1, setupList().length - 1);
  showSetup();
}

export function setupBack(): void {
  hushSample();
  at = Math.max(0, at - 1);
  showSetup();
}

/**
 * Either answer moves the walk on by itself. Pressing Next instead leaves S.envMode as it was.
 */
export function setupSound(on: boolean): void {
  S.envMode = on ? 'auto' : 'off';
  save();
  setupNext();
}

export async function deskLogin(pressed: HTMLElement): Promise<void> {
  // Disabled while the app is asked, so that a second press doesn't send the request again.
  (pressed as HTMLButtonElement).disabled = true;
  await ask('TolvekFocus', 'setLogin', { on: true });
  // Has to come before the repaint, because deskLoginHTML reads the refreshed state. The sheet may
  // have been closed during the wait, so it is painted only if it is still open.
  await refreshFocusState();
  if (openPanel('setup')) showSetup();
}

export function finishSetup(skipped: boolean): void {
  const kind = deviceKind();
  // The step is sent as counted from 0, while the screen counts from 1.
  board.track?.(skipped ? 'setup_skipped' : 'setup_finished', { step: at, platform: kind });
  hushSample();
  // Its offer would follow straight after a no.
  if (skipped) declinePiece();
  // Only the entry for this kind of device is replaced in setupParts; the spread keeps those of
  // the others. The focusReady field is left untouched except in the Android app.
  setDev({
    setupDone: true,
    setupStatus: skipped ? 'skipped' : 'completed',
    setupPlatform: kind,
    setupParts: { ...dev().setupParts, [kind]: { done: !skipped, skipped, at: Date.now() } },
    // What its blocker still lacks, the first session asks for. An iPhone's shortcuts count once they were added.
    ...(kind === 'android' && nativeApp() && { focusReady: !skipped }),
  });
  // Opened from an account that is through its first run, the walk just closes. Otherwise the
  // first run goes on from the stage it had reached.
  if (S.onboarded) {
    closeOverlay('setup');
    board.render?.();
  } else board.resumeFirstRun?.();
  if (skipped) setTimeout(skippedSetupNote, AFTER_MS);
}

function skippedSetupNote(): void {
  const desk = deviceKind() === 'desktop';
  // The name 'skip' is also what the button passes to closeOverlay, so both have to stay the same.
  mountSheet(
    'skip',
    () => html`<section class="sheet ask" id="skipsheet" aria-labelledby="skipt"><span class="grab"></span><h2 id="skipt">${esc(t('buttons.thatIsFine'))}</h2>
    <p>${esc(t(desk ? 'v2.setupSkip.desktop' : 'v2.setupSkip.phone'))}</p><p>${esc(t('v2.setupSkip.where', { pane: t('settings.deviceSetup.title') }))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'skip')}>${esc(t('buttons.gotIt'))}</button></div></section>`,
  );
}
