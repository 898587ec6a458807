// The one listener behind `press` and `on`: it finds the element's function on the board and calls it. A press whose
// function isn't there yet waits for it.
import { board } from './board.ts';
import { EVENTS } from './markup.ts';

type Call = (...args: unknown[]) => unknown;

function filled(arg: unknown, el: HTMLElement, event: Event): unknown {
  // Arguments are texts, numbers, truth values or nothing; a record can only be one of our own stand-ins.
  const moment = arg && typeof arg === 'object' ? (arg as { $?: string }).$ : undefined;
  const field = event.target as HTMLInputElement;
  if (moment === 'value') return field.value;
  if (moment === 'checked') return field.checked;
  if (moment === 'element') return el;
  if (moment === 'event') return event;
  return arg;
}

/** What somebody expects an answer to. Everything else belongs to its moment. */
const PRESSES: readonly string[] = ['click', 'change', 'submit'];

/** What was pressed last and has to wait. */
let waiting: (() => void) | undefined;
/** Fetches what is missing; nothing once everything is there. */
let fetchRest: ((name: string, args: readonly unknown[]) => void) | undefined;

/** Every function is on the board: what was pressed before happens now. */
export function allThere(): void {
  const press = waiting;
  waiting = fetchRest = undefined;
  press?.();
}

function hear(event: Event): void {
  const from = event.target instanceof Element ? event.target : null;
  const el = from?.closest<HTMLElement>(`[data-${event.type}]`);
  if (!el) return;
  const name = el.getAttribute(`data-${event.type}`) as string;
  const call = () =>
    Object.hasOwn(board, name) ? (board as unknown as Record<string, Call>)[name] : undefined;
  if (!call() && !fetchRest) return;
  if (event.type === 'submit') event.preventDefault();
  const args = JSON.parse(el.getAttribute(`data-${event.type}-args`) ?? '[]') as unknown[];
  const given = args.map((a) => filled(a, el, event));
  const run = () => void call()?.(...given);
  const isPress = PRESSES.includes(event.type);
  if (call()) {
    // Whoever goes on to something else no longer waits for what came before it.
    if (isPress) waiting = undefined;
    run();
  } else if (isPress) {
    waiting = run;
    fetchRest?.(name, given);
  }
}

/** What was pressed while the page had no script yet: it waits like any other. */
function takeEarly(): void {
  const pressed = globalThis.TOLVEK_EARLY?.();
  if (pressed?.isConnected) pressed.click();
}

/** A key that is held down presses what has the focus once: by its second press another button may stand there. */
function pressOnce(event: KeyboardEvent): void {
  const writes =
    event.target instanceof HTMLTextAreaElement || (event.target as HTMLElement).isContentEditable;
  if (!event.repeat || event.key !== 'Enter' || writes) return;
  event.preventDefault();
  event.stopPropagation();
}

/** `rest` hears what waits for it, fetches the functions that aren't on the board yet, and ends in `allThere`. */
export function listen(page: Document, rest?: typeof fetchRest): void {
  fetchRest = rest;
  page.addEventListener('keydown', pressOnce, true);
  // In the capturing phase only what doesn't bubble.
  for (const name of EVENTS) page.addEventListener(name, hear, name === 'toggle');
  takeEarly();
}
