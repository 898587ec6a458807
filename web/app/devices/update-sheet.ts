// A newer version of the program around the page: offered, or asked for when the old one no longer works.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { ask, desktopApp, nativeApp, plug } from '../core/host.ts';
import { askCalmly } from '../frame/calmly.ts';
import { quietly } from '../frame/quietly.ts';
import { sosLink } from '../frame/render.ts';
import { mountSheet } from '../frame/sheets.ts';
import { fileOf, type Program } from './offers.ts';

/**
 * One of the first two is the sheet's body, by whether the update is required. The other two label
 * the download link and the small print under it.
 */
interface Words {
  required: TextKey;
  offered: TextKey;
  download: TextKey;
  note: TextKey;
}

const WORDS: Record<Program, Words> = {
  exe: {
    required: 'v2.update.bodyRequiredDesktop',
    offered: 'v2.update.bodyDesktop',
    download: 'v2.update.downloadWindows',
    note: 'v2.update.windowsFine',
  },
  dmg: {
    required: 'v2.mac.updateBodyRequired',
    offered: 'v2.mac.updateBody',
    download: 'v2.update.downloadWindows',
    note: 'v2.mac.updateFine',
  },
  linux: {
    required: 'v2.linux.updateBodyRequired',
    offered: 'v2.linux.updateBody',
    download: 'v2.update.downloadWindows',
    note: 'v2.linux.updateFine',
  },
  apk: {
    required: 'v2.update.bodyRequired',
    offered: 'v2.update.body',
    download: 'install.downloadTheApp',
    note: 'install.androidWillAsk',
  },
  ext: {
    required: 'v2.update.bodyRequiredExt',
    offered: 'v2.update.bodyExt',
    download: 'v2.update.downloadExt',
    note: 'v2.update.extFine',
  },
};

/**
 * Notes that are empty or only spaces give false, so no heading stands over nothing.
 */
function updateNotesHTML(notes: string): Markup | false {
  const said = notes.trim();
  return (
    !!said &&
    html`<h3 class="section-h">${esc(t('v2.update.whatChanged'))}</h3><p class="updnotes">${esc(said)}</p>`
  );
}

/**
 * The extension is always fetched by hand. A desktop program must itself say that it has
 * selfUpdate, and a phone app must have the plugin that runSelfUpdate calls.
 */
const selfUpdatable = (program: Program): boolean =>
  program !== 'ext' &&
  ((desktopApp() && !!quietly(() => globalThis.TolvekDesktop?.selfUpdate)) ||
    (nativeApp() && !!plug('TolvekFocus')));

const howToAdd = (): Markup =>
  html`<a class="btn btn--tertiary btn--full" href="/extension" target="_blank" rel="noopener">${esc(t('buttons.howToAdd'))}</a>`;

/**
 * The download link is drawn in either case, but hidden while the program can update itself.
 * runSelfUpdate finds the button, the status line and the link by their ids here, and uncovers the
 * link when its own way fails.
 */
function actionHTML(program: Program): Markup {
  const { download, note } = WORDS[program];
  const self = selfUpdatable(program);
  // Without a download mark: the program hands the address to the system's browser, where an install belongs.
  const link = html`<div id="updfile"${self && (' hidden' as Markup)}><a class="btn btn--primary btn--full" id="updlink" href="${esc(fileOf(program))}"${program === 'ext' && (' download' as Markup)}>${esc(t(download))}</a>${program === 'ext' && howToAdd()}<p class="fnote">${esc(t(note))}</p></div>`;
  if (!self) return link;
  const fine = desktopApp() ? 'v2.selfUpdate.desktopFine' : 'v2.selfUpdate.androidFine';
  return html`<button type="button" class="btn btn--primary btn--full" id="updnow" ${press('runSelfUpdate')}>${esc(t('v2.selfUpdate.now'))}</button>
    <p class="fnote" id="updsaid" role="status">${esc(t(fine))}</p>${link}`;
}

/** A required one stays until it is done, so the help lines stand in it, too. */
export function showAppUpdate(program: Program, required: boolean, notes: string): void {
  const words = WORDS[program];
  const last = () =>
    required
      ? sosLink()
      : html`<button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'upd')}>${esc(t('buttons.notNow'))}</button>`;
  // Nothing is mounted yet: askCalmly gets this function and calls it when the sheet may come.
  const show = () =>
    mountSheet(
      'upd',
      () => html`<section class="sheet ask" id="updsheet" aria-labelledby="updt">
      <h2 id="updt">${esc(t(required ? 'v2.update.titleRequired' : 'v2.update.title'))}</h2>
      <p>${esc(t(required ? words.required : words.offered))}</p>${updateNotesHTML(notes)}
      <div class="stack">${actionHTML(program)}${last()}</div></section>`,
      required ? { unanswered: () => undefined } : {},
    );
  // Whoever can't go on with an old one hears of it in the first run, too.
  askCalmly('update', show, { first: required });
}

const ASK_MS = 500;

/** The program updates itself; one that is too old to leads to the download. */
export async function runSelfUpdate(): Promise<void> {
  const button = document.getElementById('updnow') as HTMLButtonElement | null;
  const plugin = plug('TolvekFocus');
  if (!button || !plugin) return;
  // The line is looked up anew each time, because the sheet may be gone before a long download
  // ends. Then the words are dropped.
  const say = (text: string) => {
    const line = document.getElementById('updsaid');
    if (line) line.textContent = text;
  };
  // The button gives way to the link, so from here on this sheet offers only the download.
  const byHand = () => {
    button.hidden = true;
    document.getElementById('updfile')?.removeAttribute('hidden');
  };
  // Set before anything is awaited, so a second tap can't start a second install. The polling
  // below also reads it as the sign that the work still goes on.
  button.disabled = true;
  say(t('v2.selfUpdate.downloading', { percent: 0 }));
  const asking = setInterval(async () => {
    // Without a status this is NaN, which fails both comparisons below, so the line keeps its last
    // words.
    const percent = Number((await ask('TolvekFocus', 'updateStatus'))?.percent);
    // A status that arrives after the button is free again must not write over the outcome. Of the
    // numbers, 41.6 is said as 42, while 100 and more are left out.
    if (button.disabled && percent >= 0 && percent < 100)
      say(t('v2.selfUpdate.downloading', { percent: Math.round(percent) }));
  }, ASK_MS);
  let answer: { needsPermission?: boolean; phase?: string; started?: boolean } | undefined;
  // A plugin without the method is too old. The optional call below then gives undefined instead
  // of throwing.
  let tooOld = !plugin.installUpdate;
  try {
    answer = await plugin.installUpdate?.({});
  } catch (error) {
    // Object() lets the two reads go through even if null or undefined was thrown.
    const { code, message } = Object(error) as { code?: unknown; message?: unknown };
    // The message counts only when there is no code. Any other error leaves the answer undefined
    // and ends in the failed branch.
    tooOld = /not implemented|unimplemented/i.test(String(code ?? message));
  }
  // Stopped before the outcome is said, so that no further question goes out.
  clearInterval(asking);
  // Either sign is enough: a phase of 'installing', or a truthy started.
  const installing = answer?.phase === 'installing' || !!answer?.started;
  // The desktop program leaves by itself and comes back; a phone asks its person first.
  button.disabled = installing && desktopApp();
  // This comes first, since a program that is too old has no answer to go by.
  if (tooOld) {
    say('');
    byHand();
    // The download starts from the same tap, and the link stays in sight for another try.
    document.getElementById('updlink')?.click();
  } else if (answer?.needsPermission) say(t('v2.selfUpdate.needsPermission'));
  else if (installing) say(t(desktopApp() ? 'v2.selfUpdate.installing' : 'v2.selfUpdate.confirm'));
  else {
    say(t('v2.selfUpdate.failed'));
    // Here the link is only shown, not followed: after a failure the person decides.
    byHand();
  }
}
