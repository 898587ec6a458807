// The text of a file that somebody chooses, in whatever letters the program that wrote it uses.

/** What programs of a language write that know nothing of UTF-8. */
const PAGES: Readonly<Record<string, string>> = {
  windows1250: 'cs hr hu pl ro sk sl sq',
  windows1251: 'be bg mk ru sr uk',
  windows1253: 'el',
  windows1254: 'az tr',
  windows1257: 'et lt lv',
};

function pageOf(language: string): string {
  const code = language.slice(0, 2).toLowerCase();
  const page = Object.keys(PAGES).find((key) => PAGES[key]?.split(' ').includes(code));
  return page?.replace('windows', 'windows-') ?? 'windows-1252';
}

/** By its mark or, for UTF-16 without one, by the zeros between its letters; else UTF-8 when it can be read as that. */
export function textOf(bytes: Uint8Array, language = globalThis.navigator?.language ?? ''): string {
  const [a, b] = bytes;
  if ((a === 0xff && b === 0xfe) || (a && b === 0)) return new TextDecoder('utf-16le').decode(bytes);
  if ((a === 0xfe && b === 0xff) || (a === 0 && b)) return new TextDecoder('utf-16be').decode(bytes);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder(pageOf(language)).decode(bytes);
  }
}

export const readText = async (file: Blob): Promise<string> =>
  textOf(new Uint8Array(await file.arrayBuffer()));
