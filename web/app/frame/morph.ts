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

/** What a person can change of an element is no attribute of it: where the drawing changed, it says what holds. */
function setLive(el: Element, name: string, value: string | null): void {
  if (name === 'checked' && el instanceof HTMLInputElement) el.checked = value !== null;
  else if (name === 'value' && el instanceof HTMLInputElement && el !== document.activeElement)
    el.value = value ?? '';
}

function morph(old: Node, now: Node): void {
  if (old.isEqualNode(now)) return;
  if (!(old instanceof Element && now instanceof Element)) {
    old.nodeValue = now.nodeValue;
    return;
  }
  // What somebody unfolded stays open.
  for (const { name } of [...old.attributes])
    if (!now.hasAttribute(name) && !(name === 'open' && old instanceof HTMLDetailsElement)) {
      old.removeAttribute(name);
      setLive(old, name, null);
    }
  for (const { name, value } of [...now.attributes])
    if (old.getAttribute(name) !== value) {
      old.setAttribute(name, value);
      setLive(old, name, value);
    }
  morphRow(old, old.firstChild, null, now);
  // Its options were rewritten under the one that was picked.
  if (old instanceof HTMLSelectElement)
    old.selectedIndex = Math.max(
      0,
      [...old.options].findIndex((o) => o.hasAttribute('selected')),
    );
  if (old instanceof HTMLTextAreaElement && old !== document.activeElement) old.value = old.defaultValue;
}

/** Brings the neighbours from `first` up to `end` to what stands in `now`. */
export function morphRow(parent: Node, first: Node | null, end: Node | null, now: Node): void {
  let at = first;
  for (const next of [...now.childNodes]) {
    let same = at;
    while (same && same !== end && !alike(same, next)) same = same.nextSibling;
    if (!same || same === end) {
      parent.insertBefore(next, at);
      continue;
    }
    while (at !== same) {
      const gone = at as Node;
      at = gone.nextSibling;
      parent.removeChild(gone);
    }
    at = same.nextSibling;
    morph(same, next);
  }
  while (at && at !== end) {
    const gone = at;
    at = gone.nextSibling;
    parent.removeChild(gone);
  }
}
