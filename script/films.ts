// Films the application, for the pages that show how to set it up: `npm run films`, or one of them by its name, `guide` or
// `linux`. Each goes through the written steps of its section of web/pages/setup.md in a real window, as a person would.
import { execFileSync } from 'node:child_process';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { readSettings } from '../server/base/settings.ts';
import { startServer } from '../server/main.ts';
import { build } from './build.ts';
import { type Chapter, FILMS, type FilmRecord, filmName, stepsOf } from './film-files.ts';
import { guide, sampleWeek } from './films/guide.ts';
import { linux } from './films/linux.ts';
import { openStage, type Stage, type Steps } from './films/stage.ts';
import { readPage } from './page-text.ts';
import { given } from './pages.ts';

const web = resolve(import.meta.dirname, '../web');
/** A Tuesday morning. */
const MOMENT = new Date('2026-10-06T09:20:00+02:00');

/** So long a line takes somebody who reads slowly and looks at the picture as well. */
const reading = (line: string): number => 1800 + 60 * line.length;

async function make(stage: Stage, id: 'guide' | 'linux', does: Steps): Promise<void> {
  const { body } = readPage(readFileSync(join(web, 'pages/setup.md'), 'utf8'));
  const steps = stepsOf(body, id, given(web).facts);
  for (const step of steps)
    if (does[step.id]?.length !== step.lines.length)
      throw new Error(`The film and the page have different lines for "${step.title}"`);
  const file = join(FILMS, filmName(id));
  const camera = await stage.film(`${file}.mp4`);
  const chapters: Chapter[] = [];
  await pause(1000);
  for (const [index, { id, title, lines }] of steps.entries()) {
    const start = index ? camera.now() : 0;
    const times: number[] = [];
    for (const [i, line] of lines.entries()) {
      times.push(camera.now());
      await Promise.all([does[id]?.[i]?.(stage.hand), pause(reading(line))]);
      await pause(600);
    }
    chapters.push({ index, id, title, start, end: 0, lines: times });
    console.log(`${start.toFixed(1)} ${title}`);
  }
  const end = camera.now();
  await camera.stop();
  const round = (seconds: number) => Math.round(seconds * 100) / 100;
  const record: FilmRecord = {
    video: `${filmName(id)}.mp4`,
    made: new Date().toISOString().slice(0, 10),
    duration: round(end),
    chapters: chapters.map((chapter, i) => ({
      ...chapter,
      start: round(chapter.start),
      end: round(chapters[i + 1]?.start ?? end),
      lines: chapter.lines.map(round),
    })),
  };
  writeFileSync(`${file}.chapters.json`, `${JSON.stringify(record, null, 2)}\n`);
  // What stands there until somebody presses play.
  execFileSync(stage.camera, [
    ...['-y', '-loglevel', 'error', '-ss', '1', '-i', `${file}.mp4`],
    ...['-frames:v', '1', '-vf', 'scale=1280:-2', '-quality', '70', `${file}.webp`],
  ]);
}

const asked = process.argv.slice(2);
const wanted = (id: string) => !asked.length || asked.includes(id);
mkdirSync(FILMS, { recursive: true });
await build();
const settings = ['--data=:memory:', '--test=on', '--weather=off'];
const server = await startServer(readSettings(['--port=8080', ...settings], {})).catch(() =>
  startServer(readSettings(['--port=0', ...settings], {})),
);
const browser = execFileSync(resolve(import.meta.dirname, 'browser'), { encoding: 'utf8' }).trim();
const place = { browser, url: server.url, at: MOMENT };
const tell = (path: string, body: object) =>
  fetch(server.url + path, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  }).then((answer) => answer.json());
await tell('/test/clock', { now: MOMENT.getTime() });
try {
  if (wanted('guide')) {
    const state = await sampleWeek(browser, server.url, MOMENT);
    const settled = { email: 'sam@example.org', confirmed: true, marketing: true };
    const { token, user } = await tell('/test/account', { username: 'sam', ...settled, state });
    const kept = {
      'tolvek.token': token,
      'tolvek.user': JSON.stringify(user),
      'tolvek.device.v1': JSON.stringify({
        setupDone: true,
        coached: ['plan', 'insights', 'tasks', 'story', 'defer'],
      }),
    };
    const stage = await openStage({ ...place, alone: true, kept });
    try {
      await stage.hand.page.goto(`${server.url}/app`);
      await pause(4000);
      await make(stage, 'guide', guide);
    } finally {
      await stage.end();
    }
  }
  if (wanted('linux')) {
    const stage = await openStage({ ...place, alone: false, kept: {} });
    try {
      // Twice: its letters are there from the first picture on.
      for (let i = 0; i < 2; i++) {
        await stage.hand.page.goto(server.url);
        await pause(2000);
      }
      // Away from the address.
      await stage.hand.pressAt(1880, 700);
      await make(stage, 'linux', linux);
    } finally {
      await stage.end();
    }
  }
} finally {
  await server.stop();
}
process.exit();
