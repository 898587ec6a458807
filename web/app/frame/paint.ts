// The one place that writes markup into the page. It keeps what it wrote and replaces only the parts that
// differ, so that a field being typed in, a list's scroll and a pressed button survive a repaint.
import { html, type Markup } from '../base/markup.ts';
import { focusHeading, headingIn } from './focus.ts';
import { morphRow } from './morph.ts';

/**
 * Marks what can be replaced by itself: a region, a group, a row. Ids are told apart among neighbours; a part
 * never holds another of its own id, nor stands inside a drawing. An empty part keeps its place in the page.
 */
export function part(id: string | number, markup: Markup): Markup {
  const name = String(id).replace(/[^\w.:]/g, (c) => `~${c.charCodeAt(0).toString(36)}`) as Markup;
  return html`<!--[${name}-->${markup}<!--]${name}-->`;
}

interface Piece {
  id: string;
  text: string;
  /** Its two marks in the page, once somebody had to look. */
  open?: Comment;
  close?: Comment;
  inner?: Inner;
}

interface Inner {
  /** The text without the parts in it. */
  frame: string;
  parts: Piece[];
  /** Where in the frame each part stands. */
  at: number[];
}

function split(text: string): Inner {
  const inner: Inner = { frame: '', parts: [], at: [] };
  let from = 0;
  for (let open = text.indexOf('<!--['); open >= 0; open = text.indexOf('<!--[', from)) {
    const start = text.indexOf('-->', open) + 3;
    const id = text.slice(open + 5, start - 3);
    const end = text.indexOf(`<!--]${id}-->`, start);
    inner.frame += text.slice(from, open);
    inner.parts.push({ id, text: text.slice(start, end) });
    inner.at.push(inner.frame.length);
    from = end + id.length + 8;
  }
  inner.frame += text.slice(from);
  return inner;
}

/** Finds the marks of the parts directly inside a piece; false when other code took one away. */
function locate(piece: Piece, inner: Inner): boolean {
  const root = piece.open?.parentNode;
  if (!root) return false;
  const walk = document.createTreeWalker(root, NodeFilter.SHOW_COMMENT);
  walk.currentNode = piece.open as Comment;
  const next = (data: string) => {
    for (let node = walk.nextNode(); node; node = walk.nextNode())
      if ((node as Comment).data === data) return node as Comment;
    return undefined;
  };
  for (const p of inner.parts) {
    if (p.close) walk.currentNode = p.close;
    else {
      p.open = next(`[${p.id}`);
      p.close = next(`]${p.id}`);
    }
    if (!p.close?.parentNode) return false;
  }
  return true;
}

interface TypedHtml {
  createHTML(text: string): string;
}
const types = (globalThis as { trustedTypes?: { createPolicy(name: string, rules: TypedHtml): TypedHtml } })
  .trustedTypes;
let policy: TypedHtml | undefined;

/** Markup as nodes that belong to no page yet. */
export function nodesOf(markup: string): DocumentFragment {
  policy ??= types?.createPolicy('tolvek', { createHTML: (text) => text }) ?? { createHTML: (text) => text };
  const holder = document.createElement('template');
  holder.innerHTML = policy.createHTML(markup);
  return holder.content;
}

function nodesFrom(open: Node, close: Node): Node[] {
  const nodes: Node[] = [];
  for (let node: Node | null = open; node; node = node.nextSibling) {
    nodes.push(node);
    if (node === close) break;
  }
  return nodes;
}

const marked = (p: Piece) => `<!--[${p.id}-->${p.text}<!--]${p.id}-->`;

/** Brings the parts that stand at one place from `was` to `now`, in front of `before`. */
function arrange(was: Piece[], now: Piece[], parent: Node, before: Node | null): void {
  const old = new Map(was.map((p) => [p.id, p]));
  const kept = new Set(now.map((p) => p.id));
  for (const p of was)
    if (!kept.has(p.id)) for (const n of nodesFrom(p.open!, p.close!)) n.parentNode?.removeChild(n);
  let ref = before;
  for (let i = now.length - 1; i >= 0; i--) {
    const p = now[i]!;
    const same = old.get(p.id);
    if (same) {
      renew(same, p);
      if (p.close!.nextSibling !== ref)
        for (const n of nodesFrom(p.open!, p.close!)) parent.insertBefore(n, ref);
      ref = p.open!;
      continue;
    }
    // New neighbours come in together.
    let first = i;
    while (first > 0 && !old.has(now[first - 1]!.id)) first--;
    const nodes = nodesOf(
      now
        .slice(first, i + 1)
        .map(marked)
        .join(''),
    );
    const start = nodes.firstChild;
    parent.insertBefore(nodes, ref);
    ref = start;
    i = first;
  }
}

/** Replaces the parts of a piece whose frame stayed; false when there is nothing in the page to hold on to. */
function renewParts(piece: Piece, was: Inner, now: Inner): boolean {
  const unique = (parts: Piece[]) => new Set(parts.map((p) => p.id)).size === parts.length;
  if (was.frame !== now.frame || !unique(was.parts) || !unique(now.parts) || !locate(piece, was))
    return false;
  const places = new Map<number, { was: Piece[]; now: Piece[] }>();
  const place = (at: number) => {
    const found = places.get(at) ?? { was: [], now: [] };
    places.set(at, found);
    return found;
  };
  for (const [i, p] of was.parts.entries()) place(was.at[i]!).was.push(p);
  for (const [i, p] of now.parts.entries()) place(now.at[i]!).now.push(p);
  const ends = new Set([0, now.frame.length]);
  for (const [at, parts] of places) if (!parts.was.length && !ends.has(at)) return false;
  for (const [at, parts] of places) {
    const last = parts.was.at(-1)?.close;
    const before = last ? last.nextSibling : at === 0 ? piece.open!.nextSibling : piece.close!;
    arrange(parts.was, parts.now, (last ?? piece.close!).parentNode!, before);
  }
  return true;
}

function renew(was: Piece, now: Piece): void {
  now.open = was.open;
  now.close = was.close;
  if (was.text === now.text) {
    now.inner = was.inner;
    return;
  }
  was.inner ??= split(was.text);
  now.inner = split(now.text);
  const parts = was.inner.parts.length + now.inner.parts.length > 0;
  if (parts && renewParts(now, was.inner, now.inner)) return;
  const { open, close } = now as { open: Comment; close: Comment };
  morphRow(open.parentNode!, open.nextSibling, close, nodesOf(now.text));
  // Marks found during a try that was given up belong to nodes that are gone.
  now.inner = undefined;
}

/** Where the focus is, told so that its successor can be found. */
export function focusIn(el: Element): (() => void) | undefined {
  const had = document.activeElement;
  if (!(had instanceof HTMLElement) || had === el || !el.contains(had)) return undefined;
  const names = had.id
    ? [`#${CSS.escape(had.id)}`]
    : ['data-click', 'data-click-args', 'data-input', 'data-change', 'name', 'href']
        .filter((a) => had.hasAttribute(a))
        .map((a) => `[${a}="${CSS.escape(had.getAttribute(a) as string)}"]`);
  // An answer belongs to its card: the same button of the next card answers something else.
  const card = had.parentElement?.closest<HTMLElement>('[data-id]')?.dataset['id'];
  const within = card ? `[data-id="${CSS.escape(card)}"] ` : '';
  const like = names.length ? within + had.localName + names.join('') : '';
  const at = like ? [...el.querySelectorAll(like)].indexOf(had) : -1;
  // Of a row that goes, the one that takes its place in the same list: elsewhere on the screen it would be another thing.
  const kind = had.dataset['click'] && `${had.localName}[data-click="${CSS.escape(had.dataset['click'])}"]`;
  const list = had.closest('ul, ol, section, aside') ?? el;
  const place = kind ? [...list.querySelectorAll(kind)].indexOf(had) : -1;
  const headings = () => [...el.querySelectorAll<HTMLElement>('h1, h2, h3')];
  const above = headings().filter(
    (heading) => heading.compareDocumentPosition(had) & Node.DOCUMENT_POSITION_FOLLOWING,
  );
  return () => {
    if (document.activeElement === had) return;
    const same = like ? el.querySelectorAll<HTMLElement>(like)[at] : undefined;
    const rows = kind && list.isConnected ? [...list.querySelectorAll<HTMLElement>(kind)] : [];
    const next = had.isConnected ? had : (same ?? rows[place] ?? rows.at(-1));
    if (next) next.focus({ preventScroll: true });
    else {
      // The heading of a card that has gone hands over to that of the card in its place.
      const last = above.length - 1;
      focusHeading(headingIn(el, above[last]?.isConnected ? above : above.concat(headings()[last] ?? [])));
    }
  };
}

const painted = new WeakMap<Element, Piece>();

/**
 * Gives an element this content, replacing only what differs. True when anything was written. `over`: what stands there
 * was drawn from the same markup in another way, and is kept where it agrees.
 */
export function paint(el: Element, markup: Markup, over = false): boolean {
  const was = painted.get(el);
  const now: Piece = { id: '', text: markup };
  const stands = was?.open?.parentNode === el && was.close?.parentNode === el;
  if (was && stands && was.text === now.text) return false;
  const refocus = focusIn(el);
  if (was && stands) renew(was, now);
  else {
    const nodes = nodesOf(marked(now));
    if (over) morphRow(el, el.firstChild, null, nodes);
    else el.replaceChildren(nodes);
    now.open = el.firstChild as Comment;
    now.close = el.lastChild as Comment;
  }
  painted.set(el, now);
  refocus?.();
  return true;
}

/** The next paint of this element writes everything anew. */
export function forgetPaint(el: Element): void {
  painted.delete(el);
}
