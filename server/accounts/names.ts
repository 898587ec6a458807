// Which usernames there can be.

const FORM = /^[a-z0-9_]{3,20}$/;

// Whoever bears one of these would be taken for somebody who speaks for Tolvek.
const OFFICES =
  'admin administrator mod moderator support staff team official system root security help helpdesk info ' +
  'billing legal privacy abuse postmaster webmaster noreply everyone someone nobody anonymous deleted unknown';
const RESERVED = new Set(OFFICES.split(' '));

// Slurs, written backwards so that nobody has to read them here.
const SLURS = 'reggin aggin toggaf ekik knihc cips koog ynnart drater ikap reltih'
  .split(' ')
  .map((word) => [...word].reverse().join(''));

const LETTERS: Record<string, string> = { 0: 'o', 1: 'i', 3: 'e', 4: 'a', 5: 's', 7: 't' };

export const hasNameForm = (name: string): boolean => FORM.test(name);

/** Refuses names that pass for the product or its staff, and slurs, also when digits stand in for letters. */
export function isAllowedName(name: string): boolean {
  const plain = name.replace(/[013457]/g, (digit) => LETTERS[digit]!).replaceAll('_', '');
  if (plain.includes('tolvek') || RESERVED.has(name.replace(/[\d_]+/g, '')) || RESERVED.has(plain))
    return false;
  // Short ones stand inside harmless words, so they count as a word of their own only.
  const parts = name.split(/[\d_]+/);
  return !SLURS.some((slur) =>
    slur.length >= 6 ? plain.includes(slur) : plain === slur || parts.includes(slur),
  );
}
