// Which texts each reader learned from, and whether its weights still fit them. The build asks before it takes them.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const LANGUAGES = ['en', 'de', 'es', 'fr', 'it', 'nl', 'pl'];
const textsIn = (folder: string): string[] => LANGUAGES.map((language) => `${folder}/${language}.txt`);

export interface Learned {
  /** Its texts, and the file of its weights, from this folder. */
  texts: readonly string[];
  weights: string;
}
/** In the order in which they are learned: the later ones read with the earlier. */
export const LEARNED: Readonly<Record<string, Learned>> = {
  danger: { texts: ['danger/said.txt'], weights: 'danger/weights.ts' },
  ...Object.fromEntries(
    LANGUAGES.map((language) => [
      `heard/${language}`,
      { texts: [`heard/${language}.txt`], weights: `heard/weights.${language}.ts` },
    ]),
  ),
  whole: { texts: [...textsIn('whole'), ...textsIn('heard')], weights: 'whole/weights.ts' },
  apart: { texts: textsIn('heard'), weights: 'apart/weights.ts' },
};

export const hashOf = ({ texts }: Learned, folder = import.meta.dirname): string => {
  const all = createHash('sha256');
  for (const text of texts) all.update(readFileSync(join(folder, text)));
  return all.digest('hex').slice(0, 16);
};

/** What a file of weights says of itself, in the lines above them. */
export function headOf(
  { weights }: Learned,
  folder = import.meta.dirname,
): { texts?: string; reads?: string } {
  const [file, name] = [join(folder, weights, '..'), weights.replace(/.*\//, '')];
  if (!readdirSync(file).includes(name)) return {};
  const head = readFileSync(join(folder, weights), 'utf8').slice(0, 400);
  return Object.fromEntries(
    [...head.matchAll(/^\/\/ (texts|reads): (.*)$/gm)].map(([, key, said]) => [key, said]),
  );
}

/** The readers whose texts changed since they were learned from. */
export const staleIn = (folder?: string): string[] =>
  Object.entries(LEARNED)
    .filter(([, learned]) => headOf(learned, folder).texts !== hashOf(learned, folder))
    .map(([name]) => name);
