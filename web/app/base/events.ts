// The one listener behind `press` and `on`: it finds the element's function on the board and calls it.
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

function hear(event: Event): void {
  const from = event.target instanceof Element ? event.target : null;
  const el = from?.closest<HTMLElement>(`[data-${event.type}]`);
  if (!el) return;
  const name = el.getAttribute(`data-${event.type}`) as string;
  const call = Object.hasOwn(board, name) ? (board as unknown as Record<string, Call>)[name] : undefined;
  if (!call) return;
  if (event.type === 'submit') event.preventDefault();
  const args = JSON.parse(el.getAttribute(`data-${event.type}-args`) ?? '[]') as unknown[];
  call(...args.map((a) => filled(a, el, event)));
}

export function listen(page: Document): void {
  // In the capturing phase only what doesn't bubble.
  for (const name of EVENTS) page.addEventListener(name, hear, name === 'toggle');
}
