// `npm run learn` learns anew whatever reads with weights older than its texts. `npm run learn heard/de danger` learns these
// two in any case.
import { spawn } from 'node:child_process';
import { LEARNED, staleIn } from './fresh.ts';
import { type Lesson, learn } from './lesson.ts';

/** So many learn at once. */
const ABREAST = 3;

async function lessonFor(name: string): Promise<Lesson<never>> {
  const [reader, language = ''] = name.split('/');
  if (reader === 'heard') return (await import('./heard/learn.ts')).lessonIn(language) as Lesson<never>;
  return (await import(`./${reader}/learn.ts`)).lesson;
}

const [how, ...named] = process.argv.slice(2);
if (how === '--one') learn(named[0]!, await lessonFor(named[0]!));
else {
  const wanted = how ? [how, ...named] : staleIn();
  const unknown = wanted.filter((name) => !LEARNED[name]);
  if (unknown.length) throw new Error(`There are only ${Object.keys(LEARNED).join(', ')}`);
  if (!wanted.length) console.log('Every reader has learned from its texts as they are.');
  const run = (name: string): Promise<number> =>
    new Promise((done) => {
      const command = [...process.execArgv, import.meta.filename, '--one', name];
      spawn(process.execPath, command, { stdio: 'inherit' }).on('close', (status) => done(status ?? 1));
    });
  /** What tells neighbours apart reads with the whole, so it comes last. */
  const [last, first] = [true, false].map((is) => wanted.filter((name) => (name === 'apart') === is));
  let failed = 0;
  const next = async (): Promise<void> => {
    for (let name = first!.shift(); name; name = first!.shift()) failed += await run(name);
  };
  await Promise.all(Array.from({ length: ABREAST }, next));
  for (const name of last!) failed += await run(name);
  process.exitCode = failed ? 1 : 0;
}
