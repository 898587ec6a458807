// The second script: every room that the first screen does without. It is fetched once that screen stands, or at the
// first press that needs it, and asked for again until it comes.
import { t } from '../base/words.ts';
import { requestRender } from './render.ts';
import { toast } from './toast.ts';
import { applyUpdate } from './updates.ts';
import { scriptURL } from './worker.ts';

/** It names the second script, until that is there. */
const naming = () => document.querySelector<HTMLElement>('script[data-rest]');

const AGAIN_MS = 2000;
const LONGEST_MS = 60_000;
/** A wait that nobody notices needs no word. */
const NOTICED_MS = 400;

/** It could not be fetched yet, which the screen says. */
export let restLate = false;
let asked = false;
let tries = 0;
let again: ReturnType<typeof setTimeout> | undefined;

/** It travels while the first screen is drawn. It is run only after that. */
export function bringRest(): void {
  const address = naming()?.dataset['rest'];
  if (!address) return;
  const link = document.createElement('link');
  link.rel = 'preload';
  link.as = 'script';
  link.href = address;
  document.head.append(link);
}

function fetchRest(): void {
  clearTimeout(again);
  const address = naming()?.dataset['rest'];
  if (asked || !address) return;
  asked = true;
  const script = document.createElement('script');
  script.onerror = () => {
    script.remove();
    asked = false;
    again = setTimeout(fetchRest, Math.min(AGAIN_MS * 2 ** tries++, LONGEST_MS));
    if (restLate) return;
    restLate = true;
    requestRender();
  };
  // It came and does not know this page: a newer build has been published in between.
  script.onload = () => naming() && applyUpdate();
  script.src = scriptURL(address);
  document.head.append(script);
}

export function askForRest(): void {
  fetchRest();
  addEventListener('online', fetchRest);
}

/** Somebody waits for it. */
export function needRest(): void {
  fetchRest();
  setTimeout(() => {
    if (naming()) toast(t('common.loading'));
  }, NOTICED_MS);
}

/** Told by the script itself. */
export function restCame(): void {
  naming()?.removeAttribute('data-rest');
  restLate = false;
  removeEventListener('online', fetchRest);
}
