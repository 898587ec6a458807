// Numbers in what is said: which of them a place in a table's entry takes, and how English writes them there.

/** "15h30", "9h", "9:30" */
const CLOCK = /^(\d{1,2})[h:](\d\d)?$/;
/** What a number looks like that a place in an entry takes. */
export const NUMBERS: Record<string, RegExp> = {
  '{h}h': /^(?:(?:[7-9]|1\d|2[0-4])[h:](?:\d\d)?|[56][h:]\d\d)$/,
  '{n}h': CLOCK,
  '{m}': /^(?:(?:1[3-9]|2\d|3[01])-(?:0?[1-9]|1[0-2])|0[1-9]-(?:0?[1-9]|1[0-2])|1[0-2]-0[1-9])$/,
  '{r}': /^(?:1?\d|2[0-4])(?:(?:[.:][0-5]\d)?-|[.:][0-5]\d\/)(?:1?\d|2[0-4])(?:[.:][0-5]\d)?$/,
  '{x}': /^(?:0?[1-9]|[12]\d|3[01])\.(?:\d\d?\.(?:\d\d){0,2}|0[1-9]|1[0-2])$/,
  '{t}': /^(?:[01]?\d|2[0-4])[.:][0-5]\d$/,
  '{i}': /^[0-5]\d$/,
  '{h}': /^(?:[7-9]|1\d|2[0-4])$/,
  '{w}': /^(?:2[5-9]|3[01])$/,
  '{o}': /^(?:1?\d|2[0-4])$/,
  '{n}': /^\d+(?:\.\d|,\d+)?$/,
  '{d}': /^(?:[1-9]|[12]\d|3[01])\.$/,
};
export const fits = (said: string | undefined, word: string): boolean =>
  said !== undefined &&
  (NUMBERS[word]?.test(said) ??
    (word[0] === '~'
      ? said.length > word.length + 1 && said.endsWith(word.slice(1))
      : word.endsWith('*')
        ? said.startsWith(word.slice(0, -1))
        : said === word));
/** A number as English writes it, for its place in an entry. */
export function numberFor(place: string, said: string): string {
  if (place === '{q}') return `${Number.parseInt(said, 10)}`;
  if (place === '{n-1}') return `${Number(said) - 1 || 12}`;
  if (place === '{x}') return said.replace(/^(\d+)\.(\d+)\.?$/, '$1/$2'); // a dot would end the sentence
  if (place.startsWith('{r}')) {
    const hours = said.replace(/\./g, ':').replace(/[-/]/, ' to ');
    const isPlain = place === '{r}' && !hours.includes(':'); // but "10-11:30"
    return isPlain ? hours : hours.replace(/(?<![\d:])\d\d?(?![\d:])/g, '$&:00');
  }
  if (place === '{t}h') return said.replace(/^([56])[.:]/, '0$1:'); // "alle 6.45" is no evening, "cena alle 8.30" is
  if (place.endsWith('h')) return said.replace(/h$/, ' hours');
  if (place === '{m}') return said.replace('-', '/');
  if (place === '{t}') return said.replace('.', ':').replace(/^\d:/, '0$&'); // "8:15" is no evening
  return said
    .replace(/\.$/, '')
    .replace(/^(\d\d?)\.(?=\d\d$)/, '$1:')
    .replace(',', '.')
    .replace(
      CLOCK, // "10h30" is no evening, and neither is 10:30:00
      (time, hour, minute = '00') => `${hour.padStart(2, '0')}:${minute}${/^1[01]h/.test(time) ? ':00' : ''}`,
    );
}
