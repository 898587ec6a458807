// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import type { Markup } from '../base/markup.ts';
import { paint } from './paint.ts';

const draw = (markup: string) => paint(document.body, markup as Markup, true);
const field = (id: string) => document.querySelector<HTMLInputElement>(`#${id}`)!;
/**
 * The rows themselves have no id or name, so only the field inside can tell one from another.
 */
const rows = (...ids: string[]) =>
  ids.map((id) => `<div><label>${id}</label><input id="${id}"></div>`).join('');
const fill = (...ids: string[]) => {
  // Setting `value` leaves the attribute alone, as typing does: the text is nowhere in the markup.
  for (const id of ids) field(id).value = `typed in ${id}`;
};
const filled = () => [...document.querySelectorAll('input')].map(({ id, value }) => [id, value]);

beforeEach(() => {
  document.body.innerHTML = '';
});

test.each([
  ['a row without a field', `${rows('a')}<div><button>When</button></div>${rows('b', 'c')}`, ['a', 'b', 'c']],
  ['a row with a field', rows('a', 'new', 'b', 'c'), ['a', 'b', 'c']],
  ['a row at the top, and one less at the end', `<div>New</div>${rows('a', 'b')}`, ['a', 'b']],
])('what was filled in stays when the form gains %s', (_, next, stay) => {
  // In the first case the new `When` row must not be taken for `b`'s row, which is a `div` too. As
  // `b` holds a kept field, the search stops there, `When` is put in before it, and `Last` is
  // removed at the end.
  draw(`${rows('a', 'b', 'c')}<div><button>Last</button></div>`);
  fill('a', 'b', 'c');
  const boxes = stay.map(field);
  draw(next);
  expect(stay.map(field)).toEqual(boxes);
  expect(filled().filter(([id]) => id !== 'new')).toEqual(stay.map((id) => [id, `typed in ${id}`]));
});

test('a text and a choice stay in fields that something else has marked, until they are drawn otherwise', () => {
  const form = (note: string, chosen: string, title: string) =>
    `<h2>${title}</h2><textarea id="note">${note}</textarea><select id="pick">${['a', 'b', 'c'].map((x) => `<option value="${x}"${x === chosen ? ' selected' : ''}>${x}</option>`)}</select>`;
  draw(form('', 'a', 'One'));
  field('note').value = 'what happened';
  field('pick').value = 'c';
  // The drawing lacks this attribute, so both fields differ from it and are gone through, although
  // their own content was drawn the same.
  for (const id of ['note', 'pick']) field(id).setAttribute('data-helper', '1');
  draw(form('', 'a', 'Two'));
  expect([field('note').value, field('pick').value]).toEqual(['what happened', 'c']);
  // Now the drawn text and the drawn pick themselves change, and neither field has the focus, so
  // the drawing wins over what was filled in.
  draw(form('drawn', 'b', 'Two'));
  expect([field('note').value, field('pick').value]).toEqual(['drawn', 'b']);
});
