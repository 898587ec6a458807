// The order in which the rooms of the house stand. A file imports from its own room and those before it, and calls
// the ones behind it through the board. And a name that the application exports has one meaning.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative, resolve, sep } from 'node:path';

interface Floor {
  /** The folder whose rooms these are. */
  at: string;
  rooms: readonly string[];
}

// biome-ignore format: a row is read as a row
const HOUSE: readonly Floor[] = [
  {
    at: 'web/app',
    rooms: [
      'base', 'core', 'frame', 'day', 'tasks', 'week', 'places', 'rewards', 'account', 'routines', 'progress',
      'harbour', 'life', 'sound', 'session', 'breaks', 'buddies', 'chat', 'challenges', 'wellbeing', 'notices',
      'now', 'tell', 'goals', 'plan', 'calendars', 'inbox', 'devices', 'setup', 'guide', 'demo',
    ],
  },
  { at: 'server', rooms: ['engine', 'base', 'accounts', 'push', 'people', 'chat', 'calendars', 'inbox', 'model', 'site'] },
  { at: 'desktop', rooms: ['lib', 'watch', 'main', 'bridge', 'pages'] },
];

/**
 * Rooms that know no platform. What the desktop program wants of one is in the record that it is handed
 * (desktop/host.ts), so it runs on each that fills the record. Files, sockets and sums are the same
 * everywhere.
 */
const FREE: readonly string[] = ['desktop/lib', 'desktop/watch', 'desktop/main'];
const PACKAGE = /^(?:import\b[^;'"]*|export\b[^;='"]*|\} )from '([^.'][^']*)';$/gm;
const ANYWHERE = /^node:(?:fs|path(?:\/win32)?|url|crypto|net)$/;

/**
 * What the first script may hold (web/app/main.ts): the rooms that Now is drawn from. It is everybody's wait for the
 * one next thing, so a room that isn't here comes with the second script, and Now asks for it by name.
 */
// biome-ignore format: as above
const FIRST: readonly string[] = [
  'base', 'core', 'frame', 'day', 'tasks', 'week', 'rewards', 'account', 'routines', 'progress', 'harbour',
  'session', 'wellbeing', 'now', 'tell', 'demo',
];

const root = resolve(import.meta.dirname, '..');
const IMPORT = /^(?:import|export|\} from)\b[^;'"]*['"](\.[^'"]+)['"]|\bimport\(['"](\.[^'"]+)['"]\)/gm;

/** The room that a file stands in: none for those of the floor itself, which put everything together. */
const roomOf = (floor: string, file: string): string | undefined => {
  const path = relative(floor, file).split(sep);
  return path.length > 1 && path[0] !== '..' ? path[0] : undefined;
};

const faults: string[] = [];
for (const { at, rooms } of HOUSE) {
  const floor = join(root, at);
  for (const name of readdirSync(floor, { recursive: true, encoding: 'utf8' })) {
    const file = join(floor, name);
    const room = roomOf(floor, file);
    if (!room || !/\.tsx?$/.test(name)) continue;
    const here = rooms.indexOf(room);
    if (here < 0) faults.push(`${at}/${name}: the room "${room}" has no place in the row`);
    for (const [, still, late] of readFileSync(file, 'utf8').matchAll(IMPORT)) {
      const target = resolve(dirname(file), (still ?? late)!);
      if (relative(floor, target).startsWith('..')) continue;
      const other = roomOf(floor, target);
      // What puts everything together can only be imported for its types: else the linter finds a circle.
      if (other && rooms.indexOf(other) > here)
        faults.push(
          `${at}/${name}: "${other}" stands behind "${room}", which imports only from those before it`,
        );
    }
  }
}

for (const at of FREE)
  for (const name of readdirSync(join(root, at), { recursive: true, encoding: 'utf8' })) {
    if (!name.endsWith('.ts') || name.endsWith('.test.ts')) continue;
    for (const [, from = ''] of readFileSync(join(root, at, name), 'utf8').matchAll(PACKAGE))
      if (!ANYWHERE.test(from)) faults.push(`${at}/${name}: "${from}" is a platform's; ask the host for it`);
  }

/** One name, one meaning: whoever searches for a function of the application finds that one. */
const app = join(root, 'web/app');
const EXPORT = /^export (?:async )?(?:const|let|function\*?|class|type|interface) (\w+)/gm;
const exported = new Map<string, string>();
for (const name of readdirSync(app, { recursive: true, encoding: 'utf8' }).sort()) {
  if (!name.endsWith('.ts') || name.endsWith('.test.ts')) continue;
  for (const [, what = ''] of readFileSync(join(app, name), 'utf8').matchAll(EXPORT)) {
    const first = exported.get(what);
    if (first && first !== name)
      faults.push(
        `web/app/${name}: "${what}" is exported by ${first} too; import that one, or give this another name`,
      );
    else exported.set(what, name);
  }
}

/** Follows what a script loads. Types are none of it. */
const held = new Set([join(app, 'main.ts')]);
for (const file of held) {
  for (const [line, still] of readFileSync(file, 'utf8').matchAll(IMPORT)) {
    const target = still && !/^(?:import|export) type\b/.test(line) ? resolve(dirname(file), still) : '';
    if (!target.endsWith('.ts') || held.has(target)) continue;
    const room = roomOf(app, target);
    if (!room || FIRST.includes(room)) held.add(target);
    else
      faults.push(
        `${relative(root, file)}: the first script has no place for "${room}"; ask the board for it`,
      );
  }
}
for (const fault of faults) console.log(fault);
process.exit(faults.length ? 1 : 0);
