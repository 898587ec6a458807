// Films the application for the page on setting up: `npm run films`, or one of them by its name, `guide` or `linux`. Each
// goes through the written steps of its section in a real window, as a person would.
import { execFileSync } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { readSettings } from '../server/base/settings.ts';
import { startServer } from '../server/main.ts';
import { build } from './build.ts';
import { FILMED, FILMS, type Film, type FilmId, stepsOf } from './film-files.ts';
import { guide, MOMENT, sampleWeek } from './films/guide.ts';
import type { Steps } from './films/hand.ts';
import { linux } from './films/linux.ts';
import { type FilmedHand, openStage, type Stage } from './films/stage.ts';

/**
 * Found by film, then by the step's id, then by the place of the line within the step.
 */
const STEPS: Record<FilmId, Steps<FilmedHand>> = { guide, linux };
/**
 * Berlin's summer time, the zone `openStage` gives the browser, so its clock begins at 9:20.
 */
const time = new Date(`${MOMENT}+02:00`);

/** So long a line takes somebody who reads slowly and looks at the picture as well. */
const reading = (line: string): number => 1800 + 60 * line.length;

async function make({ hand, film }: Stage, id: FilmId): Promise<void> {
  const { title, steps } = stepsOf(id);
  const camera = await film();
  // Seconds of the film, to the hundredth.
  const now = () => Math.round(camera.now() * 100) / 100;
  const chapters: Film['chapters'] = [];
  await pause(1000);
  for (const step of steps) {
    // The first chapter begins at 0 although the camera has already run for a second, so no part
    // of the film is without a chapter.
    const start = chapters.length ? now() : 0;
    const lines: [number, string][] = [];
    for (const [i, line] of step.lines.entries()) {
      lines.push([now(), line]);
      // Lines and actions meet by their position alone. A line added to the page needs an action
      // at the same place, or filming stops here.
      const does = STEPS[id][step.id]?.[i];
      if (!does) throw new Error(`Nobody knows what to do for "${line}"`);
      // The slower of the two decides: a line of 50 letters stays for at least 1800 + 60 × 50 =
      // 4800 ms, and longer if the hand needs longer.
      await Promise.all([does(hand), pause(reading(line))]);
      await pause(600);
    }
    chapters.push({ id: step.id, title: step.title, start, end: now(), lines });
    console.log(`${start.toFixed(1)} ${step.title}`);
  }
  // Read before the camera ends, since ending it also includes making the smaller film and the
  // poster.
  const duration = now();
  const name = FILMED[id];
  await camera.end(join(FILMS, name));
  const record: Film = { id, name, title, made: new Date().toISOString().slice(0, 10), duration, chapters };
  // Each chapter is stretched to the start of the next, and the last one to the end of the film,
  // so that no gap is left between them.
  for (const [i, chapter] of chapters.entries()) chapter.end = chapters[i + 1]?.start ?? duration;
  const file = join(FILMS, `${name}.json`);
  writeFileSync(file, JSON.stringify(record));
  execFileSync('node_modules/.bin/biome', ['format', '--write', file]);
}

await build();
const settings = ['--data=:memory:', '--test=on', '--weather=off'];
/**
 * If it can't start on 8080, port 0 lets the system choose a free one. That is why addresses below
 * are built from `server.url`.
 */
const server = await startServer(readSettings(['--port=8080', ...settings], {})).catch(() =>
  startServer(readSettings(['--port=0', ...settings], {})),
);
const tell = (path: string, body: object) =>
  fetch(server.url + path, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  }).then((answer) => answer.json());
// The server is set to the same moment as the browser's clock.
await tell('/test/clock', { now: time.getTime() });

const OPEN: Record<FilmId, (hand: FilmedHand) => Promise<void>> = {
  async guide({ page }) {
    const state = await sampleWeek(page, server.url);
    const settled = { email: 'sam@example.org', confirmed: true, marketing: true };
    const { token, user } = await tell('/test/account', { username: 'sam', ...settled, state });
    // A plain file of the same origin: its storage can be filled here before the application's own
    // page opens and reads it.
    await page.goto(`${server.url}/manifest.json`);
    await page.evaluate(
      (kept) => {
        // Opening the demonstration has left its own entries in this storage.
        localStorage.clear();
        for (const [name, value] of Object.entries(kept)) localStorage.setItem(name, value);
      },
      {
        'tolvek.token': token,
        'tolvek.user': JSON.stringify(user),
        'tolvek.device.v1': JSON.stringify({
          setupDone: true,
          coached: ['plan', 'insights', 'tasks', 'story', 'defer'],
        }),
      },
    );
    await page.goto(`${server.url}/app`);
    await pause(4000);
  },
  async linux({ page, pressAt }) {
    // Twice: its letters are there from the first picture on.
    for (let i = 0; i < 2; i++) {
      await page.goto(server.url);
      await pause(2000);
    }
    // Away from the address.
    await pressAt(1880, 700);
  },
};

const asked = process.argv.slice(2);
for (const id of Object.keys(FILMED) as FilmId[]) {
  // Without a name both films are made.
  if (asked.length && !asked.includes(id)) continue;
  // The guide is filmed without the browser's frame. The Linux film needs it, because it presses
  // buttons that belong to the browser.
  const stage = await openStage(time, id === 'guide');
  try {
    await OPEN[id](stage.hand);
    await make(stage, id);
  } finally {
    // Also after a failure, so that the browser, the screen and the temporary folder don't stay
    // behind.
    await stage.close();
  }
}
await server.stop();
process.exit();
