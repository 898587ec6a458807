// The person's own order of a screen's sections, and which of them are put away. A screen always draws itself the
// same; the chosen layout is laid over its markup before anything reaches the page.
import type { Markup } from '../base/markup.ts';
import { own } from '../base/records.ts';
import { clone, S } from '../core/state.ts';
import { nodesOf } from './paint.ts';

interface Section {
  id: string;
  selector: string;
  /** Always leads: it can be put away, not moved. */
  top?: true;
  /** Can be moved, not put away. */
  locked?: true;
}

export interface Layout {
  preset: string;
  /** The chosen order of each screen's sections; a screen without one keeps its own. */
  order: Record<string, string[]>;
  hidden: Record<string, string[]>;
}

/** In the order in which the screens draw them: who puts one away finds the others where they were. */
const LAYOUT_SECTIONS: Record<string, readonly Section[]> = {
  now: [
    // The see-through header is drawn onto the harbour, so it stays first.
    { id: 'hero', selector: '.harbour--hero', top: true },
    { id: 'line', selector: '.nowline' },
    { id: 'fixed', selector: '.nowfixed' },
    { id: 'suggest', selector: '.nowpick, .nowsug' },
    { id: 'week', selector: '.nowweek' },
    { id: 'cycle', selector: '.nowcycle', locked: true },
    { id: 'sail', selector: '.nowacts', locked: true },
    { id: 'routines', selector: '.nowroutines' },
    { id: 'next', selector: '.nowq--next' },
    { id: 'day', selector: '.dayregion' },
    { id: 'rescue', selector: '.rescueregion' },
    { id: 'load', selector: '.loadregion' },
    { id: 'challenge', selector: '.chloadregion' },
  ],
  plan: [
    { id: 'tools', selector: '.ptools' },
    { id: 'chips', selector: '.pcues' },
    { id: 'today', selector: '.dayboard, .pcommit, .pgroup, .page-main > .empty' },
    { id: 'fortnight', selector: '.fortregion' },
    { id: 'readiness', selector: '.readyregion' },
    { id: 'fit', selector: '.fitregion' },
    { id: 'goals', selector: '.goalsregion' },
    { id: 'together', selector: '.togregion' },
    { id: 'done', selector: '.doneregion' },
  ],
  story: [
    { id: 'stats', selector: '.pgstats' },
    { id: 'weekbars', selector: '.pgweek' },
    { id: 'harbour', selector: '.pgharbregion' },
    { id: 'crossing', selector: '.pgcrossregion' },
    { id: 'skills', selector: '.skillsregion' },
    { id: 'feed', selector: '.feedregion' },
    { id: 'miles', selector: '.milesregion' },
    { id: 'totals', selector: '.totalsregion' },
    { id: 'share', selector: '.shareregion' },
  ],
};

export const LAYOUT_SCREENS = ['now', 'plan', 'story'] as const;
export const LAYOUT_PRESET_IDS = ['everything', 'student', 'work', 'focus', 'calm'] as const;
export type PresetId = (typeof LAYOUT_PRESET_IDS)[number];

const ids = (list: string) => list.split(' ');

/** Each says only what differs from the default. */
const LAYOUT_PRESETS: Record<PresetId, Omit<Layout, 'preset'>> = {
  everything: { order: {}, hidden: {} },
  student: {
    order: {
      now: ids('line fixed suggest sail day next routines week cycle rescue load challenge'),
      plan: ids('today fortnight readiness fit goals chips tools together done'),
    },
    hidden: { now: ['challenge'], story: ['miles'] },
  },
  work: {
    order: {
      now: ids('fixed line suggest sail day next load week cycle routines rescue challenge'),
      plan: ids('today fortnight fit goals together tools chips readiness done'),
    },
    hidden: { now: ['routines', 'challenge'], plan: ['readiness'], story: ['skills', 'miles'] },
  },
  focus: {
    order: { now: ids('line suggest sail fixed week cycle routines next day rescue load challenge') },
    hidden: {
      now: ids('week routines next load challenge'),
      plan: ids('fit together done'),
      story: ids('stats weekbars skills feed miles totals'),
    },
  },
  calm: {
    order: {},
    hidden: { now: ids('week load challenge'), story: ids('stats weekbars skills totals') },
  },
};

const sectionsOf = (screen: string): readonly Section[] => own(LAYOUT_SECTIONS, screen) ?? [];
const section = (screen: string, id: string) => sectionsOf(screen).find((s) => s.id === id);

export const sectionIds = (screen: string): string[] => sectionsOf(screen).map((s) => s.id);
export const topSec = (screen: string, id: string): boolean => section(screen, id)?.top ?? false;
export const lockedSec = (screen: string, id: string): boolean => section(screen, id)?.locked ?? false;

export function layoutOf(): Layout {
  const { preset, order, hidden } = S.layout ?? {};
  return { preset: preset || 'everything', order: order ?? {}, hidden: hidden ?? {} };
}

const listed = (lists: Record<string, string[]>, screen: string): string[] => {
  const list = own(lists, screen);
  return Array.isArray(list) ? [...new Set(list)] : [];
};

/** The order a screen has: the chosen one, with what it doesn't name in its own place after it. */
export function layoutOrder(screen: string, layout = layoutOf()): string[] {
  const all = sectionIds(screen);
  const chosen = listed(layout.order, screen).filter((id) => all.includes(id));
  const order = [...chosen, ...all.filter((id) => !chosen.includes(id))];
  return [...order.filter((id) => topSec(screen, id)), ...order.filter((id) => !topSec(screen, id))];
}

export const layoutHidden = (screen: string, layout = layoutOf()): string[] =>
  listed(layout.hidden, screen).filter((id) => section(screen, id) && !lockedSec(screen, id));

export const layoutCustom = (screen: string, layout = layoutOf()): boolean =>
  layoutHidden(screen, layout).length > 0 || layoutOrder(screen, layout).join() !== sectionIds(screen).join();

export const cloneLayout = ({ preset, order, hidden }: Layout): Layout => clone({ preset, order, hidden });

export const presetLayout = (id: string): Layout => ({
  ...clone(own(LAYOUT_PRESETS, id) ?? LAYOUT_PRESETS.everything),
  preset: id,
});

export const layoutSame = (a: Layout, b: Layout): boolean =>
  LAYOUT_SCREENS.every(
    (screen) =>
      layoutOrder(screen, a).join() === layoutOrder(screen, b).join() &&
      layoutHidden(screen, a).sort().join() === layoutHidden(screen, b).sort().join(),
  );

/** Puts a ready-made layout in place without saving it. */
export function applyLayoutPreset(id: string): boolean {
  if (!Object.hasOwn(LAYOUT_PRESETS, id)) return false;
  S.layout = presetLayout(id);
  return true;
}

/** An element with the marks that stand around it alone, so that they move together. */
function unitOf(el: Element): Node[] {
  const unit: Node[] = [el];
  for (;;) {
    const open = unit[0]?.previousSibling;
    const close = unit.at(-1)?.nextSibling;
    if (!(open instanceof Comment && close instanceof Comment)) return unit;
    if (!open.data.startsWith('[') || close.data !== `]${open.data.slice(1)}`) return unit;
    unit.unshift(open);
    unit.push(close);
  }
}

interface Arranged {
  html: Markup;
  /** Of a choice that was made for this screen. */
  signature: string;
}

function arrange(screen: string, layout: Layout, markup: Markup): Markup | null {
  const drawn = nodesOf(markup);
  const root = drawn.ownerDocument.createElement('main');
  root.append(drawn);
  const hidden = layoutHidden(screen, layout);
  const taken: HTMLElement[] = [];
  for (const id of layoutOrder(screen, layout)) {
    const selector = section(screen, id)?.selector ?? '';
    for (const el of root.querySelectorAll<HTMLElement>(selector)) {
      if (taken.includes(el)) continue;
      el.dataset['sec'] = id;
      el.toggleAttribute('data-sec-off', hidden.includes(id));
      taken.push(el);
    }
  }
  if (!taken.length) return null;

  const pages = new Set(taken.map((el) => el.closest('.page')).filter((page) => page !== null));
  const marked = (el: Element) => el.hasAttribute('data-sec') || pages.has(el);
  const children = [...root.children];
  const first = children.findIndex(marked);
  // Banners that stood between the sections come under the leading one and above all others.
  const between = first < 0 ? [] : children.slice(first).filter((el) => !marked(el));

  const place = document.createComment('');
  const anchor = children[first];
  root.insertBefore(place, anchor ? (unitOf(anchor)[0] as Node) : null);
  const put = (el: Element, before: Node) => {
    for (const node of unitOf(el)) root.insertBefore(node, before);
  };
  for (const el of taken) put(el, place);
  const lead = taken.find((el) => !topSec(screen, el.dataset['sec'] ?? ''));
  const under = (lead && unitOf(lead)[0]) ?? place;
  for (const el of between) put(el, under);
  place.remove();
  for (const page of pages) if (!page.querySelector('.page-main > *, .page-side > *')) page.remove();
  return root.innerHTML as Markup;
}

/** The last one arranged: the many repaints that change nothing cost one comparison. */
let last: (Arranged & { markup: Markup }) | undefined;

/** A screen's markup as the person has it: one column. The signature is empty while no choice was made for it. */
export function arrangeScreen(screen: string, markup: Markup): Arranged {
  const layout = layoutOf();
  const asDrawn = { html: markup, signature: '' };
  if (!sectionsOf(screen).length || !layoutCustom(screen, layout)) return asDrawn;
  const signature = screen + JSON.stringify([layoutOrder(screen, layout), layoutHidden(screen, layout)]);
  if (last?.markup === markup && last.signature === signature) return last;
  const arranged = arrange(screen, layout, markup);
  if (!arranged) return asDrawn;
  last = { markup, signature, html: arranged };
  return last;
}
