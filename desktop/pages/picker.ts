// Choosing the programs that stay shut during a session.
import { procName } from '../lib/block.ts';
import type { ProgramEntry } from '../lib/programs.ts';
import { $, opened, type PageData, wordsIn } from './page.ts';

/**
 * Lets a person tick programs in three groups, or add them by typing or browsing, and sends the
 * ticked names back on save. The page is drawn at once from the data it opened with, and again
 * whenever fresh lists arrive. `ticked` and `chosen` live outside the rows, so a redraw can throw
 * all rows away without losing a choice. Searching only hides rows: what is ticked but hidden is
 * still saved.
 */
interface PickerData extends PageData {
  open: ProgramEntry[];
  installed: ProgramEntry[];
  chosen: string[];
  loading: boolean;
  mac: boolean;
  linux: boolean;
}

const box = (id: string) => $(id) as HTMLInputElement;
/** As typed or browsed: on Linux a program may be one whole file. */
const nameIn = (text: string) => procName(text).replace(/\.appimage$/, '');

void opened<PickerData>((data) => {
  const word = wordsIn(data);
  const titles = new Map<string, string>();
  // This is what save sends. `draw` adds it to `chosen`, which decides only where a row is listed.
  const ticked = new Set(data.chosen);
  /** Whatever was ticked stays in its list until the window closes. */
  const chosen = new Set(data.chosen);
  const shown = (name: string) => titles.get(name) || name;
  // Names come from files and from typing, so they are escaped before they go into a selector.
  const boxOf = (name: string) =>
    document.querySelector<HTMLInputElement>(`input[name="${CSS.escape(name)}"]`);

  function rowOf(name: string): HTMLLIElement {
    const row = document.createElement('li');
    const label = document.createElement('label');
    const tick = document.createElement('input');
    const text = document.createElement('span');
    const bold = document.createElement('b');
    const title = titles.get(name) ?? '';
    tick.type = 'checkbox';
    tick.checked = ticked.has(name);
    tick.name = name;
    tick.addEventListener('change', () => {
      if (tick.checked) ticked.add(name);
      else ticked.delete(name);
    });
    bold.textContent = shown(name);
    text.append(bold);
    const under = data.mac || data.linux ? name : `${name}.exe`;
    // The second line appears only if it adds something. On a Mac or Linux 'firefox' with the
    // title 'Firefox' has none, while on Windows it shows 'firefox.exe'.
    if (title && (under !== name || name !== title.toLowerCase())) {
      const small = document.createElement('small');
      small.textContent = under;
      text.append(small);
    }
    row.dataset['text'] = `${name} ${title}`.toLowerCase();
    label.append(tick, text);
    row.append(label);
    return row;
  }

  function search(): void {
    const asked = box('search').value.trim().toLowerCase();
    // An empty search is part of every text, so it shows all rows again.
    for (const row of document.querySelectorAll('li')) row.hidden = !row.dataset['text']?.includes(asked);
  }

  function groupOf(title: 'pickChosen' | 'pickOpen' | 'pickInstalled', names: Iterable<string>): HTMLElement {
    const group = document.createElement('section');
    const head = document.createElement('h2');
    const list = document.createElement('ul');
    group.id = title;
    head.textContent = word(title);
    list.append(...[...names].sort((a, b) => shown(a).localeCompare(shown(b))).map(rowOf));
    group.append(head, list);
    return group;
  }

  function draw(): void {
    // The first title found stays: an installed program's title wins over that of the open one,
    // and later lists don't change it.
    for (const { name, title } of [...data.installed, ...data.open])
      if (title && !titles.has(name)) titles.set(name, title);
    // A row ticked in another group moves to the chosen ones here, at the next redraw, and not
    // under the person's pointer.
    for (const name of ticked) chosen.add(name);
    // Chosen comes before open, and open before installed, so a name is in one group only. The
    // sets also drop names that occur twice.
    const open = new Set(data.open.map(({ name }) => name).filter((name) => !chosen.has(name)));
    const others = new Set(
      data.installed.map(({ name }) => name).filter((name) => !chosen.has(name) && !open.has(name)),
    );
    // Noted by name before the lists are replaced, because the element itself will be gone.
    const held = document.activeElement;
    const focused = held instanceof HTMLInputElement && held.type === 'checkbox' ? held.name : null;
    const groups = (
      [
        ['pickChosen', chosen],
        ['pickOpen', open],
        ['pickInstalled', others],
      ] as const
    )
      .filter(([, names]) => names.size)
      .map(([title, names]) => groupOf(title, names));
    const at = $('lists').scrollTop;
    $('lists').replaceChildren(...groups);
    $('lists').scrollTop = at;
    // Fresh lists must not take the keyboard from the row it is on.
    if (focused !== null) boxOf(focused)?.focus();
    $('loading').hidden = !data.loading;
    // Shown only once loading is over, since an empty list may still fill up until then.
    $('none').hidden = data.loading || groups.length > 0;
    // New rows start out visible, so the search has to be applied to them again.
    search();
  }

  /** People type what a program is called, and not the name of its file. */
  const nameTyped = (text: string): string => {
    const said = text.trim().toLowerCase();
    // If 'code' is listed with the title 'Visual Studio Code', typing that title in any case gives
    // 'code'. A text that matches no title is treated as a file name.
    return [...titles].find(([, title]) => title.toLowerCase() === said)?.[0] ?? nameIn(text);
  };

  function choose(name: string): void {
    if (!name) return;
    // Comes before `rowOf`, which reads `ticked` to set the new checkbox.
    ticked.add(name);
    const tick = boxOf(name);
    // A program that is already listed keeps its row and its place, so adding it twice makes no
    // second row.
    const row = tick?.closest('li') ?? rowOf(name);
    if (tick) tick.checked = true;
    else {
      // The group is missing while nothing is chosen, so an empty one is made to take the row.
      if (!document.getElementById('pickChosen')) $('lists').prepend(groupOf('pickChosen', []));
      $('pickChosen').querySelector('ul')?.prepend(row);
      $('none').hidden = true;
    }
    // Whatever is searched for.
    row.hidden = false;
    row.scrollIntoView({ block: 'nearest' });
  }

  document.title = word('pickTitle');
  for (const [id, name] of [
    ['title', 'pickTitle'],
    ['note', 'pickNote2'],
    ['none', 'pickNone'],
    ['add', 'pickAdd'],
    ['browse', 'pickBrowse'],
    ['save', 'pickSave'],
    ['cancel', 'pickCancel'],
    ['loading', 'pickLoading'],
  ] as const)
    $(id).textContent = word(name);
  for (const [id, name] of [
    ['name', 'pickName'],
    ['search', 'pickSearch'],
  ] as const) {
    box(id).placeholder = word(name);
    box(id).ariaLabel = word(name);
  }
  draw();
  globalThis.page.onLists((lists) => {
    // Changes `data` in place, because `draw` and `rowOf` read from that same object.
    Object.assign(data, lists, { loading: false });
    draw();
  });
  box('search').addEventListener('input', search);
  box('search').focus();
  $('form').addEventListener('submit', (event) => {
    // Otherwise the browser would submit the form and leave the page.
    event.preventDefault();
    choose(nameTyped(box('name').value));
    box('name').value = '';
  });
  $('browse').addEventListener('click', async () => {
    const names = await globalThis.page.act('browse');
    // An answer that is no list adds nothing.
    if (Array.isArray(names)) for (const name of names) choose(nameIn(String(name)));
  });
  $('save').addEventListener('click', () => void globalThis.page.act('save', [...ticked]));
  $('cancel').addEventListener('click', () => void globalThis.page.act('cancel'));
  addEventListener('keydown', ({ key }) => {
    // While there is text in the search box, Escape doesn't cancel the window.
    if (key === 'Escape' && !box('search').value) void globalThis.page.act('cancel');
  });
});
