// Markup is text with a type of its own: what people wrote gets in only through `esc`.
import type * as Built from '../functions.ts'; // types only: no circle

export type Markup = string & { readonly markup: unique symbol };

/** What a template takes. Nothing draws nothing, so a card whose room isn't there leaves no trace. */
export type Piece = Markup | number | null | undefined | false | '' | readonly Piece[];

const ESC_MAP: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
  '`': '&#96;',
};

/** Any text as markup, fit for an element's content and for a quoted attribute. */
export function esc(value: string | number): Markup {
  const text = String(value);
  return (/[&<>"'`]/.test(text) ? text.replace(/[&<>"'`]/g, (c) => ESC_MAP[c] as string) : text) as Markup;
}

function drawn(piece: Piece): string {
  if (typeof piece === 'string') return piece;
  if (typeof piece === 'number') return String(piece);
  if (!piece) return '';
  let out = '';
  for (const p of piece) out += drawn(p);
  return out;
}

export function html(strings: TemplateStringsArray, ...values: Piece[]): Markup {
  let out = strings[0] as string;
  for (let i = 0; i < values.length; i++) out += drawn(values[i]) + strings[i + 1];
  return out as Markup;
}

export const NONE = '' as Markup;

/** What only the moment of the event knows. Stands in for an argument of that type. */
class Moment {
  constructor(readonly $: 'value' | 'checked' | 'element' | 'event') {}
}
export const VALUE = new Moment('value') as unknown as string;
export const CHECKED = new Moment('checked') as unknown as boolean;
export const ELEMENT = new Moment('element') as unknown as HTMLElement;
export const EVENT = new Moment('event') as unknown as Event;

type Named = {
  [K in keyof typeof Built]: (typeof Built)[K] extends (...args: never[]) => unknown ? K : never;
}[keyof typeof Built];
type ArgsOf<K extends Named> = (typeof Built)[K] extends (...args: infer A) => unknown ? A : never;

/** The events that one listener on the document hands on to named functions. */
export const EVENTS = [
  'click',
  'input',
  'change',
  'submit',
  'keydown',
  'keyup',
  'pointerdown',
  'pointerup',
  'pointercancel',
  'focusin',
  'focusout',
  'toggle',
] as const;
type EventName = (typeof EVENTS)[number];

/** Attributes that call a function of the application when the event happens on the element. */
export function on<K extends Named>(event: EventName, name: K, ...args: ArgsOf<K>): Markup {
  const given = args.length ? html` data-${event as Markup}-args="${esc(JSON.stringify(args))}"` : NONE;
  return html`data-${event as Markup}="${esc(name as string)}"${given}`;
}

/** What a button does. */
export function press<K extends Named>(name: K, ...args: ArgsOf<K>): Markup {
  return on('click', name, ...args);
}
