// A text as it is screened for danger: small plain letters, whatever way people type a word.

export const plain = (value: unknown): string =>
  String(value ?? '')
    .toLowerCase()
    .replace(/ß/g, 'ss')
    .replace(/ł/g, 'l')
    // What phones write for an apostrophe.
    .replace(/[’‘ʼ´`]/g, "'")
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');

/** With "|" where a clause ends and "#" for a number, without what people leave out or put between the parts of a word. */
export const flattenForCrisis = (text: unknown): string =>
  plain(text)
    .replace(/\bod'(?:e?d|ing)\b/g, 'overdosed')
    .replace(/\b(un|[ld])'(?=[a-z]{3})/g, '$1 ')
    .replace(/'/g, '')
    .replace(/\.{2,}/g, ' ')
    .replace(/[.,;:!?()\n]+/g, '|')
    .replace(/\b2(?= ?(?:die|be?|live|end|kill)\b)/g, 'to ')
    .replace(/\d+/g, ' # ')
    .replace(/[^a-z|#]+/g, ' ')
    .replace(/ ?\| ?/g, ' | ')
    .replace(/([a-z])\1{2,}/g, '$1')
    .replace(/\b(my|him|her|them|your) (?:s[elf]{3}|selves)\b/g, '$1self')
    .replace(/\b(?:mcih|mihc|mchi)\b/g, 'mich')
    .replace(/\bself harm/g, 'selfharm')
    .replace(/\bwake?(?:ing)? up/g, 'wakeup')
    .replace(/\bend of life\b/g, 'endoflife')
    .replace(/\bat once/g, 'atonce')
    .replace(/\bany more\b/g, 'anymore')
    .replace(/\bcar park/g, 'carpark')
    .replace(/\bidw\b/g, 'i dont want to')
    .replace(/\b(?:wan+a|wnt|wan)\b/g, 'want to')
    .replace(/\bdnt\b/g, 'dont')
    .replace(/\bto b\b/g, 'to be')
    .replace(/\bto to\b/g, 'to')
    .replace(/\bsewer ?slid(?:e|ing)/g, 'suicide')
    .replace(/\bgo(?:es|ing)? live\b/g, 'golive')
    .trim();
