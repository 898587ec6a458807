// XML as calendar servers answer it: elements and their text. What a document declares is never followed, for a few lines
// of it could stand for gigabytes.

export class BadXml extends Error {}

export type Element = {
  /** Without the prefix that stands for its space. */
  name: string;
  attributes: string;
  text: string;
  inside: Element[];
};

const DEEPEST = 60;
const MOST_ELEMENTS = 2_000_000;
const SIGNS: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };

const plain = (text: string): string =>
  text.includes('&')
    ? text.replace(/&(?:#(\d{1,7})|#x([0-9a-f]{1,6})|(amp|lt|gt|quot|apos));/gi, (all, ten, hex, sign) => {
        if (sign) return SIGNS[String(sign).toLowerCase()]!;
        const code = ten ? Number(ten) : Number.parseInt(hex, 16);
        return code > 0 && code <= 0x10ffff ? String.fromCodePoint(code) : all;
      })
    : text;

/** Where a tag ends: a value in it may hold the sign for that, too. */
function endOf(text: string, from: number): number {
  let quote = '';
  for (let i = from; i < text.length; i++) {
    const sign = text[i]!;
    if (quote) {
      if (sign === quote) quote = '';
    } else if (sign === '"' || sign === "'") quote = sign;
    else if (sign === '>') return i;
  }
  throw new BadXml('cut off');
}

function after(text: string, what: string, from: number): number {
  const at = text.indexOf(what, from);
  if (at < 0) throw new BadXml('cut off');
  return at;
}

/** The outermost element. An answer that broke off is no answer: what is missing in it isn't gone. */
export function readXml(text: string): Element {
  const top: Element = { name: '', attributes: '', text: '', inside: [] };
  const open = [top];
  let count = 0;
  let at = 0;
  for (let next = text.indexOf('<'); next >= 0; next = text.indexOf('<', at)) {
    const here = open.at(-1)!;
    if (next > at) here.text += plain(text.slice(at, next));
    if (text.startsWith('<!--', next)) at = after(text, '-->', next + 4) + 3;
    else if (text.startsWith('<?', next)) at = after(text, '?>', next) + 2;
    else if (text.startsWith('<![CDATA[', next)) {
      const end = after(text, ']]>', next);
      here.text += text.slice(next + 9, end);
      at = end + 3;
    } else if (text.startsWith('<!', next)) throw new BadXml('declares something');
    else {
      const end = endOf(text, next);
      at = end + 1;
      if (text[next + 1] === '/') {
        if (open.length === 1 || nameOf(text.slice(next + 2, end)) !== here.name) throw new BadXml('crossed');
        open.pop();
        continue;
      }
      const isEmpty = text[end - 1] === '/';
      const tag = text.slice(next + 1, isEmpty ? end - 1 : end);
      const name = nameOf(tag);
      const element: Element = { name, attributes: tag.slice(tag.search(/\s|$/)), text: '', inside: [] };
      here.inside.push(element);
      if (++count > MOST_ELEMENTS || open.length > DEEPEST) throw new BadXml('too much');
      if (!isEmpty) open.push(element);
    }
  }
  const [first] = top.inside;
  if (open.length > 1 || !first) throw new BadXml('cut off');
  return first;
}

const nameOf = (tag: string): string => {
  const name = tag.slice(0, tag.search(/\s|$/));
  return name.slice(name.indexOf(':') + 1);
};

/** The first of that name, however deep. */
export function within(element: Element, name: string): Element | undefined {
  for (const each of element.inside) {
    const found = each.name === name ? each : within(each, name);
    if (found) return found;
  }
  return undefined;
}

export type Answered = { href: string; props: Element };

/** What a server says of each thing that it was asked about; only what it has. */
export function answersIn(text: string): Answered[] {
  const all = readXml(text);
  if (all.name !== 'multistatus') throw new BadXml('no answer');
  return all.inside
    .filter(({ name }) => name === 'response')
    .map((response) => ({
      href: response.inside.find(({ name }) => name === 'href')?.text.trim() ?? '',
      props: {
        name: 'prop',
        attributes: '',
        text: '',
        inside: response.inside
          .filter((part) => part.name === 'propstat' && / 200\b/.test(within(part, 'status')?.text ?? ''))
          .flatMap((part) => part.inside.find(({ name }) => name === 'prop')?.inside ?? []),
      },
    }));
}
