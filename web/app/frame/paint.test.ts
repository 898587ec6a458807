// @vitest-environment happy-dom
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { html, type Markup } from '../base/markup.ts';
import { paint, part } from './paint.ts';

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
  const open: string[] = [];
  for (const [, mark, id] of markup.matchAll(/<!--([[\]])(.*?)-->/g)) {
    if (mark === ']') open.pop();
    else if (open.includes(id as string)) return true;
    else open.push(id as string);
  }
  return false;
};

test('after any row of repaints the page holds exactly what was painted last', () => {
  const screens = fc.array(
    screen.filter((s) => !nests(s)),
    { minLength: 2, maxLength: 5 },
  );
  fc.assert(
    fc.property(screens, (list) => {
      const el = document.createElement('main');
      const fresh = document.createElement('main');
      for (const markup of list) {
        paint(el, markup);
        paint(fresh, text(''));
        fresh.replaceChildren();
        paint(fresh, markup);
        expect(el.innerHTML).toBe(fresh.innerHTML);
      }
    }),
    { numRuns: 500 },
  );
});

const row = (id: string, name: string) =>
  part(id, html`<li id="${text(id)}"><input><b>${text(name)}</b></li>`);
const list = (...rows: Markup[]) => html`<h1>Tasks</h1>${part('list', html`${rows}`)}<p>end</p>`;

test('only what changed is replaced: other rows, a field being typed in and what others added stay', () => {
  const el = document.createElement('main');
  document.body.replaceChildren(el);
  paint(el, list(row('a', 'one'), row('b', 'two'), row('c', 'three')));
  const [a, b, c] = ['a', 'b', 'c'].map((id) => document.getElementById(id));
  const field = a?.querySelector('input') as HTMLInputElement;
  field.value = 'typed';
  field.focus();
  el.append('added by the frame');

  expect(paint(el, list(row('c', 'three'), row('a', 'one'), row('d', 'new'), row('b', 'changed')))).toBe(
    true,
  );
  expect([...el.querySelectorAll('li')].map((li) => li.textContent)).toEqual([
    'three',
    'one',
    'new',
    'changed',
  ]);
  expect(document.getElementById('a')).toBe(a);
  expect(document.getElementById('c')).toBe(c);
  expect(document.getElementById('b')).not.toBe(b);
  expect(document.activeElement).toBe(field);
  expect(field.value).toBe('typed');
  expect(el.textContent).toMatch(/end\s*added by the frame$/);
  expect(paint(el, list(row('c', 'three'), row('a', 'one'), row('d', 'new'), row('b', 'changed')))).toBe(
    false,
  );
});

test('a pressed button that is drawn anew keeps the focus', () => {
  const el = document.createElement('main');
  document.body.replaceChildren(el);
  const drawn = (n: number) =>
    html`<p>${n}</p><button data-click="go">x</button><button data-click="go">y${n}</button>`;
  paint(el, drawn(1));
  (el.lastElementChild as HTMLElement).focus();
  paint(el, drawn(2));
  expect(document.activeElement?.textContent).toBe('y2');
});
