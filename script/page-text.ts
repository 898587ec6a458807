// A public page's file: its title, lead and days, an empty line, then its words in a light form. `##` and `###` with an
// id in braces begin a section, `-` and `1.` a list, `|` a table, `>` a quiet line. A line that begins with a name in
// braces stands only where that is true, `{!name}` where it isn't. `{{name}}` is a part that the build draws.

/** What stands in braces before a line, or after the sign of a list's. */
const CONDITIONS = /^(- |\d+\. |)((?:\{!?[\w-]+\} )+)/;

export interface PageText {
  title: string;
  lead: string;
  published: string;
  updated: string;
  body: string;
}

export function readPage(text: string): PageText {
  const end = text.indexOf('\n\n');
  const head = Object.fromEntries(
    text
      .slice(0, end)
      .split('\n')
      .map((line) => /^(\w+): (.*)$/.exec(line)?.slice(1) ?? []),
  ) as Record<string, string>;
  const { title = '', lead = '', published = '', updated = published } = head;
  if (!title || !lead || !/^\d{4}-\d\d-\d\d$/.test(published))
    throw new Error(`A page begins with its title, lead and day:\n${text.slice(0, 200)}`);
  return { title, lead, published, updated, body: text.slice(end).trim() };
}

export const escaped = (text: string): string =>
  text.replace(
    /[&<>"]/g,
    (sign) => ({ '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' })[sign] as string,
  );

export interface Drawn {
  /** The text in the language of the copy that is being made. */
  say(english: string): string;
  /** Where a link of this site leads from this copy. */
  to(address: string): string;
  facts: ReadonlySet<string>;
  parts: Readonly<Record<string, () => string>>;
  /** What a page whose steps were filmed shows above a section, and beside a step. */
  film?: { above(section: string, title: string): string; beside(step: string): string };
}

/** One text with its links, emphasis and code. */
export function inline(text: string, { say, to }: Pick<Drawn, 'say' | 'to'>): string {
  return escaped(say(text))
    .replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>')
    .replace(/`(.+?)`/g, '<code translate="no">$1</code>')
    .replace(
      /\[(.+?)\]\((.+?)\)/g,
      (_, shown: string, address: string) => `<a href="${to(address)}">${shown}</a>`,
    );
}

/** The lines that stand where these facts hold. */
export const standing = (body: string, facts: ReadonlySet<string>): string =>
  body
    .split('\n')
    .filter((line) =>
      (CONDITIONS.exec(line)?.[2]?.match(/!?[\w-]+/g) ?? []).every((name) =>
        name.startsWith('!') ? !facts.has(name.slice(1)) : facts.has(name),
      ),
    )
    .map((line) => line.replace(CONDITIONS, '$1'))
    .join('\n');

/** Every line, whether it stands here or not: what a language has to know before a deployment switches something on. */
export const everyLine = (body: string): string =>
  body
    .split('\n')
    .map((line) => line.replace(CONDITIONS, '$1'))
    .join('\n');

const cells = (row: string): string[] =>
  row
    .replace(/^\||\|$/g, '')
    .split('|')
    .map((cell) => cell.trim());

export function pageMarkup(body: string, drawn: Drawn): string {
  const line = (text: string) => inline(text, drawn);
  const out: string[] = [];
  let open = false;
  for (const block of standing(body, drawn.facts).split(/\n{2,}/)) {
    const lines = block.split('\n').filter(Boolean);
    const [first = ''] = lines;
    if (!first) continue;
    const heading = /^(##+) (.+?)(?: \{#([\w-]+)\})?$/.exec(first);
    const part = /^\{\{([\w-]+)\}\}$/.exec(first);
    const items = (mark: RegExp) =>
      lines.map((each) => `<li>${line(each.replace(mark, ''))}</li>`).join('\n');
    if (heading) {
      const [, marks = '', text = '', id] = heading;
      // A page in another language may close with a section in English.
      const at = id ? ` id="${id}"${id === 'english' ? ' lang="en"' : ''}` : '';
      if (marks.length === 2) {
        out.push(`${open ? '</section>\n' : ''}<section${at}>\n<h2>${line(text)}</h2>`);
        if (id && drawn.film) out.push(drawn.film.above(id, escaped(drawn.say(text))));
        open = true;
      } else out.push(`<h3${at}>${line(text)}</h3>${(id && drawn.film?.beside(id)) || ''}`);
    } else if (part) {
      const draw = drawn.parts[part[1] as string];
      if (!draw) throw new Error(`Nobody draws ${first}`);
      out.push(draw());
    } else if (first.startsWith('- ')) out.push(`<ul>\n${items(/^- /)}\n</ul>`);
    else if (/^\d+\. /.test(first)) out.push(`<ol>\n${items(/^\d+\. /)}\n</ol>`);
    else if (first.startsWith('> ')) out.push(`<p class="aside">${line(first.slice(2))}</p>`);
    else if (first.startsWith('|')) {
      const [head = '', ...rows] = lines;
      const columns = cells(head).map(line);
      // On a phone the answers of a row stand below one another, each under its column's name.
      const named = columns.map((column) => column.replace(/<[^>]*>/g, ''));
      const row = (text: string) => {
        const [name = '', ...more] = cells(text).map(line);
        const answers = more.map((cell, i) => `<td data-column="${named[i + 1] ?? ''}">${cell}</td>`);
        return `<tr><th scope="row">${name}</th>${answers.join('')}</tr>`;
      };
      const top = columns.map((column) => `<th scope="col">${column}</th>`).join('');
      out.push(
        `<div class="wide" tabindex="0" role="region" aria-label="${escaped(drawn.say('Side by side'))}"><table><thead><tr>${top}</tr></thead><tbody>${rows.map(row).join('\n')}</tbody></table></div>`,
      );
    } else if (lines.length === 1 && /^\[[^\]]+\]\([^)]+\)$/.test(first))
      // A link that stands alone is what the page leads to.
      out.push(line(first).replace('<a ', '<a class="btn btn--primary" '));
    else out.push(...lines.map((text) => `<p>${line(text)}</p>`));
  }
  if (open) out.push('</section>');
  return out.join('\n');
}
