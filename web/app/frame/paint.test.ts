// @vitest-environment happy-dom
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { html, type Markup } from '../base/markup.ts';
import { focusHeading } from './focus.ts';
import { paint, part } from './paint.ts';

/**
 * A bare cast: nothing is escaped, so a string given here reaches the page as markup.
 */
const text = (s: string) => s as Markup;

/** Any screen: text and elements, with parts of any kind and depth anywhere in them. */
const { screen } = fc.letrec<{ screen: Markup; piece: Markup }>((tie) => ({
  piece: fc.oneof(
    { maxDepth: 4 },
    fc.constantFrom('', 'a', 'b', '<i>c</i>', '<input value="d">').map(text),
    tie('screen').map((m) => html`<div>${m}</div>`),
    fc
      .tuple(fc.integer({ min: 0, max: 5 }), fc.nat(9), tie('screen'))
      .map(([id, level, m]) => part(`${id}.${level}`, m)),
  ),
  screen: fc.array(tie('piece'), { maxLength: 5 }).map((pieces) => html`${pieces}`),
}));

/** A part may not hold another of its own id. */
const nests = (markup: string) => {
  // The ids of the parts that are open at this point, outermost first. Two neighbours with one id
  // pass, since the first is closed before the second opens. The same id inside itself does not:
  // `split` ends a part at the first closing mark of its id, which would be the inner one's.
  const open: string[] = [];
  for (const [, mark, id] of markup.matchAll(/<!--([[\]])(.*?)-->/g)) {
    // Popping without a look at the id is enough, because `part` writes its marks in pairs.
    if (mark === ']') open.pop();
    else if (open.includes(id as string)) return true;
    else open.push(id as string);
  }
  return false;
};

test('after any row of repaints the page holds exactly what was painted last', () => {
  // At least two screens, or no repaint would take place. Neighbours with the same id stay in on
  // purpose: `renewParts` gives up on them and the whole piece is morphed instead.
  const screens = fc.array(
    screen.filter((s) => !nests(s)),
    { minLength: 2, maxLength: 5 },
  );
  // The fixed seed draws the same 500 rows of screens on each run, so a failure can be repeated.
  fc.assert(
    fc.property(screens, (list) => {
      // `el` lives through the whole row and is repainted from one screen to the next; `fresh` is
      // the measure it is held against.
      const el = document.createElement('main');
      const fresh = document.createElement('main');
      for (const markup of list) {
        paint(el, markup);
        paint(fresh, text(''));
        // Takes the marks out of the page, so the next `paint` finds nothing of its own standing
        // and writes everything anew.
        fresh.replaceChildren();
        paint(fresh, markup);
        expect(el.innerHTML).toBe(fresh.innerHTML);
      }
    }),
    { numRuns: 500, seed: 1 },
  );
});

const row = (id: string, name: string) =>
  part(id, html`<li id="${text(id)}"><input><b>${text(name)}</b></li>`);
const list = (...rows: Markup[]) => html`<h1>Tasks</h1>${part('list', html`${rows}`)}<p>end</p>`;

test('other rows, a field being typed in and what others added stay as they are', () => {
  const el = document.createElement('main');
  document.body.replaceChildren(el);
  paint(el, list(row('a', 'one'), row('b', 'two'), row('c', 'three')));
  const [a, c] = ['a', 'c'].map((id) => document.getElementById(id));
  const field = a?.querySelector('input') as HTMLInputElement;
  // Typing changes the property and not the `value` attribute, so the markup knows nothing of it.
  field.value = 'typed';
  field.focus();
  // Lands behind the closing mark of the painted piece, where a repaint does not reach.
  el.append('added by the frame');

  // From a, b, c to c, a, d, b. `arrange` works from the end: b is renewed and moved last, d is
  // put in before it, a is moved before d, and c then already stands right. The focused field
  // travels with a; should the move cost it the focus, `paint` gives it back.
  const next = list(row('c', 'three'), row('a', 'one'), row('d', 'new'), row('b', 'changed'));
  expect(paint(el, next)).toBe(true);
  expect([...el.querySelectorAll('li')].map((li) => li.textContent)).toEqual([
    'three',
    'one',
    'new',
    'changed',
  ]);
  expect([document.getElementById('a'), document.getElementById('c')]).toEqual([a, c]);
  expect([document.activeElement, field.value]).toEqual([field, 'typed']);
  expect(el.textContent).toMatch(/end\s*added by the frame$/);
  // The same text again returns before anything in the page is touched.
  expect(paint(el, next)).toBe(false);
});

test('drawn anew with what was typed, a field stays the same field; others take the value that was drawn', () => {
  const el = document.createElement('main');
  document.body.replaceChildren(el);
  // There are no parts in this markup, so each repaint is left to `morphRow` as a whole.
  const drawn = (name: string, town: string, on: boolean, country: string) =>
    html`<p>${text(name)}</p><input id="name" value="${text(name)}"><input id="town" value="${text(town)}"><input type="checkbox"${on && text(' checked')}><select>${['de', 'fr', 'it'].map((c) => html`<option${c === country && text(' selected')}>${text(c)}</option>`)}</select>`;
  paint(el, drawn('Mi', 'Kiel', false, 'de'));
  const [name, town, box] = el.querySelectorAll('input') as unknown as HTMLInputElement[];
  const select = el.querySelector('select') as HTMLSelectElement;
  name!.focus();
  name!.value = 'Mira';
  // Once set by hand, a field no longer follows its `value` attribute. A repaint that changed only
  // attributes would leave Bonn standing.
  town!.value = 'Bonn';
  box!.checked = true;
  select.selectedIndex = 2;
  paint(el, drawn('Mir', 'Köln', false, 'fr'));
  expect(document.activeElement).toBe(name);
  // What is drawn may lag behind the typing: "Mir" must not cut the focused "Mira" short. The town
  // and the country have no focus and follow the markup.
  expect([name!.value, town!.value, select.value]).toEqual(['Mira', 'Köln', 'fr']);
  paint(el, drawn('Mir', 'Köln', true, 'fr'));
  expect(box!.checked).toBe(true);
});

test('what is gone hands its focus to its successor', () => {
  const el = document.createElement('main');
  document.body.replaceChildren(el);
  const drawn = (tag: string) =>
    html`<${text(tag)}><button data-click="a">x</button><button data-click="go">y</button></${text(tag)}>`;
  paint(el, drawn('div'));
  (el.querySelector('[data-click=go]') as HTMLElement).focus();
  // Another tag means that no old button survives. The successor is found by its `data-click`, so
  // it is y and not merely the first button.
  paint(el, drawn('section'));
  expect(document.activeElement?.textContent).toBe('y');
});

test('a heading that was given the focus keeps it when its words change', () => {
  const el = document.createElement('main');
  document.body.replaceChildren(el);
  paint(el, html`<h1>Monday</h1>`);
  focusHeading(el.querySelector('h1'));
  paint(el, html`<h1>Tuesday</h1>`);
  // Without its place in the order of Tab a browser would take the focus from it a moment later.
  expect([document.activeElement?.textContent, el.querySelector('h1')?.tabIndex]).toEqual(['Tuesday', -1]);
  // `tabIndex` also reads -1 on a heading that lacks the attribute, so only this line shows that
  // the attribute outlived markup that does not have it.
  expect(el.querySelector('h1')?.hasAttribute('tabindex')).toBe(true);
});

test('what takes the focus of a card that goes is a heading that is read out', () => {
  const el = document.createElement('main');
  document.body.replaceChildren(el);
  const drawn = (card: string) =>
    html`<div aria-hidden="true"><h2>Seen</h2></div>${part('card', text(card))}<h1>Monday</h1>`;
  paint(el, drawn('<button data-click="go">x</button>'));
  el.querySelector('button')?.focus();
  // The only heading before the button is "Seen", but it is hidden from screen readers. The search
  // has to pass it over and go on to the one after the card.
  paint(el, drawn(''));
  expect(document.activeElement?.textContent).toBe('Monday');
});

test('what was drawn in another way is taken over with what was typed into it', () => {
  const el = document.createElement('section');
  el.innerHTML = '<h2>Name</h2><input id="name" value=""><p>old</p>';
  const field = el.querySelector('input') as HTMLInputElement;
  field.value = 'typed';
  const drawn = (note: string) => text(`<h2>Name</h2><input id="name" value=""><p>${note}</p>`);
  // Without the third argument the first paint would replace all children, and the typed field
  // with them. It also sets the marks that the second, ordinary paint relies on.
  paint(el, drawn('new'), true);
  paint(el, drawn('newer'));
  expect([el.querySelector('input'), field.value, el.textContent]).toEqual([field, 'typed', 'Namenewer']);
});

test('the focus of the last row of a list moves to the heading above it, not into another list', () => {
  const el = document.createElement('main');
  document.body.replaceChildren(el);
  // All rows share one `data-click`, so a search across the whole screen would hand the focus to x
  // in the other list.
  const act = (id: string) =>
    html`<li><button data-click="open" data-click-args="${text(id)}">${text(id)}</button></li>`;
  const screen = (day: Markup) =>
    html`<h1>Saturday</h1>${part('day', day)}<aside><h2>Later</h2><ul>${act('x')}${act('y')}</ul></aside>`;
  paint(el, screen(html`<ul>${act('a')}</ul>`));
  el.querySelector('button')?.focus();
  paint(el, screen(html`<p>Nothing</p>`));
  expect(document.activeElement?.textContent).toBe('Saturday');
});

test('the focus of a row that goes moves to the one in its place', () => {
  const list = document.createElement('div');
  document.body.append(list);
  const rows = (ids: string) =>
    html`${[...ids].map((id) => part(id, text(`<button data-click="open" data-click-args="${id}">${id}</button>`)))}`;
  const after = (from: number, left: string) => {
    paint(list, rows('abc'));
    list.querySelectorAll('button')[from]?.focus();
    paint(list, rows(left));
    return document.activeElement?.textContent;
  };
  // b was second of three, and c is now second. c was third, where nothing stands any more, so the
  // last row gets it. a never left and keeps it.
  expect([after(1, 'ac'), after(2, 'ab'), after(0, 'ab')]).toEqual(['c', 'b', 'a']);
});

// In the last case both buttons are alike down to their arguments, so only the `data-id` around
// them tells the cards apart.
test.each([
  ['another question', 'eaten', 'lunch', 'taken', 'iron'],
  ['the same question about something else', 'taken', 'iron', 'taken', 'zinc'],
  ['one with the same button', 'start', '', 'start', ''],
])('the focus of a card that goes is on no answer of the next: %s', (_, was, wasArgs, now, nowArgs) => {
  const el = document.createElement('main');
  document.body.replaceChildren(el);
  const card = (id: string, act: string, args: string) =>
    html`<h1>Monday</h1>${part('card', html`<section data-id="${text(id)}"><h2>${text(id)}</h2><button data-click="${text(act)}" data-click-args="${text(args)}">x</button></section>`)}<h2>Later</h2>`;
  paint(el, card('one', was, wasArgs));
  el.querySelector('button')?.focus();
  // The old button had two headings above it, "Monday" and "one". As "one" is gone, the heading
  // now second on the screen takes over, which is "two" and not "Later".
  paint(el, card('two', now, nowArgs));
  expect(document.activeElement?.outerHTML).toContain('two</h2>');
});
