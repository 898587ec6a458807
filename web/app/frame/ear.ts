// What danger is heard by is large, so it comes last, in a file of its own. Until then whatever hands over somebody's words
// waits for it: a press or Enter beside a box that they wrote in. Nothing else does.
import { scriptURL } from './worker.ts';

let coming: Promise<void> | undefined;

/** Never fails: where it can't be had, what people say outright is heard all the same, and it is asked for again. */
export function earCame(): Promise<void> {
  const address = document.querySelector<HTMLElement>('script[data-ear]')?.dataset['ear'];
  if (globalThis.TOLVEK_EAR || !address) return Promise.resolve();
  coming ??= new Promise((done) => {
    const script = document.createElement('script');
    script.onload = () => done();
    script.onerror = () => {
      script.remove();
      coming = undefined;
      done();
    };
    script.src = scriptURL(address);
    document.head.append(script);
  });
  return coming;
}

/** Somebody wrote something in the form, the sheet or the screen that this stands in. */
function besideWords(pressed: Element): boolean {
  const boxes = pressed
    .closest('form, [role="dialog"], main')
    ?.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>(
      'textarea, input:not([type]), input[type="text"]',
    );
  return [...(boxes ?? [])].some((box) => box.value.trim() !== '' && box.value !== box.defaultValue);
}

let passing = false;

/** The same once more, to whoever hears it then. */
function again(event: Event, on: HTMLElement): void {
  passing = true;
  if (event.type === 'click') on.click();
  else if (event instanceof KeyboardEvent) on.dispatchEvent(new KeyboardEvent('keydown', event));
  else if (event.type === 'submit') (on as HTMLFormElement).requestSubmit();
  else on.dispatchEvent(new Event(event.type, { bubbles: true }));
  passing = false;
}

/** The last one counts, as with everything that waits. */
let waiting: Event | undefined;

function hold(event: Event): void {
  const on = event.target;
  if (globalThis.TOLVEK_EAR || passing || !(on instanceof HTMLElement)) return;
  if (event instanceof KeyboardEvent && (event.key !== 'Enter' || event.isComposing)) return;
  if (event.type === 'click' && !on.closest('[data-click]')) return;
  if (!besideWords(on)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  waiting = event;
  void earCame().then(() => {
    if (waiting === event && on.isConnected) again(event, on);
  });
}

/** Ahead of everybody else who listens. */
export function holdWords(): void {
  for (const type of ['click', 'keydown', 'submit', 'change']) document.addEventListener(type, hold, true);
  void earCame();
}
