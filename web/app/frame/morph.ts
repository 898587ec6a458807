// Turns what stands in the page into what was drawn anew, touching only what differs: the field somebody types in
// stays the same field, and a list keeps its scroll.

/** What tells an element from its neighbours of the same kind; a field without a name, by what it sets. */
const nameOf = (el: Element) =>
  el.id ||
  ['data-id', 'name', 'data-input', 'data-input-args', 'data-change', 'data-change-args']
    .map((attribute) => el.getAttribute(attribute))
    .join();

function alike(a: Node, b: Node): boolean {
  if (a.nodeName !== b.nodeName) return false;
  if (a instanceof Element && b instanceof Element) return nameOf(a) === nameOf(b);
  return !(a instanceof Comment) || a.data === (b as Comment).data;
}

/* Fields */

const FIELDS = 'input, textarea, select';

/** By their names, the fields that these nodes are or hold. */
function fieldsIn(nodes: Iterable<Node>): Set<string> {
  const names = new Set<string>();
  for (const node of nodes) {
    if (!(node instanceof Element)) continue;
    if (node.matches(FIELDS)) names.add(nameOf(node));
    for (const field of node.querySelectorAll(FIELDS)) names.add(nameOf(field));
  }
  return names;
}

function* row(first: Node | null, end: Node | null): Generator<Node> {
  for (let node = first; node && node !== end; node = node.nextSibling) yield node;
}

/**
 * The fields that were there and will be. A row without a name is known by those it holds: when another row comes in
 * above it, what somebody filled in stays where it is.
 */
type Kept = ReadonlySet<string>;

const keptIn = (node: Node, kept: Kept): string[] =>
  kept.size ? [...fieldsIn([node])].filter((name) => kept.has(name)) : [];

/** The neighbour, from `first` on, that `next` is a new drawing of. None is passed over that holds a kept field. */
function counterpart(first: Node | null, end: Node | null, next: Node, kept: Kept): Node | null {
  const fields = keptIn(next, kept);
  for (const node of row(first, end)) {
    const held = keptIn(node, kept);
    const together = fields.length ? held.some((name) => fields.includes(name)) : !held.length;
    if (together && alike(node, next)) return node;
    if (!fields.length && held.length) return null;
  }
  return null;
}

/** What a person can change of an element is no attribute of it: where the drawing changed, it says what holds. */
function setLive(el: Element, name: string, value: string | null): void {
  if (name === 'checked' && el instanceof HTMLInputElement) el.checked = value !== null;
  else if (name === 'value' && el instanceof HTMLInputElement && el !== document.activeElement)
    el.value = value ?? '';
}

const drawnPick = (select: HTMLSelectElement): number =>
  Math.max(
    0,
    [...select.options].findIndex((o) => o.hasAttribute('selected')),
  );

/**
 * A box for text, or a list to pick from, whose content may be drawn anew. Extensions that help with writing mark every
 * box, so one that is touched here need not have changed: what somebody gave it goes only when the drawing says other.
 */
function morphContent(el: Element, now: Element, kept: Kept): void {
  if (el instanceof HTMLTextAreaElement) {
    const drawn = el.defaultValue;
    morphRow(el, el.firstChild, null, now, kept);
    if (el.defaultValue !== drawn && el !== document.activeElement) el.value = el.defaultValue;
  } else if (el instanceof HTMLSelectElement) {
    const { value } = el;
    const drawn = el.options[drawnPick(el)]?.value;
    morphRow(el, el.firstChild, null, now, kept);
    // Its options were rewritten under the one that was picked.
    const pick =
      el.options[drawnPick(el)]?.value === drawn ? [...el.options].findIndex((o) => o.value === value) : -1;
    el.selectedIndex = pick < 0 ? drawnPick(el) : pick;
  } else morphRow(el, el.firstChild, null, now, kept);
}

function morph(old: Node, now: Node, kept: Kept): void {
  if (old.isEqualNode(now)) return;
  if (!(old instanceof Element && now instanceof Element)) {
    old.nodeValue = now.nodeValue;
    return;
  }
  // What somebody unfolded stays open, and what has the focus can have it.
  const stays = (name: string) =>
    name === 'open'
      ? old instanceof HTMLDetailsElement
      : name === 'tabindex' && old === document.activeElement;
  for (const { name } of [...old.attributes])
    if (!now.hasAttribute(name) && !stays(name)) {
      old.removeAttribute(name);
      setLive(old, name, null);
    }
  for (const { name, value } of [...now.attributes])
    if (old.getAttribute(name) !== value) {
      old.setAttribute(name, value);
      setLive(old, name, value);
    }
  morphContent(old, now, kept);
}

const intersection = (a: Set<string>, b: Set<string>): Kept => new Set([...a].filter((name) => b.has(name)));

/** Brings the neighbours from `first` up to `end` to what stands in `now`. */
export function morphRow(
  parent: Node,
  first: Node | null,
  end: Node | null,
  now: Node,
  kept: Kept = intersection(fieldsIn(row(first, end)), fieldsIn(now.childNodes)),
): void {
  let at = first;
  for (const next of [...now.childNodes]) {
    const same = counterpart(at, end, next, kept);
    if (!same) {
      parent.insertBefore(next, at);
      continue;
    }
    while (at !== same) {
      const gone = at as Node;
      at = gone.nextSibling;
      parent.removeChild(gone);
    }
    at = same.nextSibling;
    morph(same, next, kept);
  }
  while (at && at !== end) {
    const gone = at;
    at = gone.nextSibling;
    parent.removeChild(gone);
  }
}
