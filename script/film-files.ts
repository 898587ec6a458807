// The films that were made (`npm run films`), and what the site shows of them. They lie beside the site's source and in no
// commit: where there is none, a page has its written steps alone.
import { existsSync, readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { standing } from './page-text.ts';

export const FILMS = resolve(import.meta.dirname, '../films');

/** What each film is about, by the section of the page whose steps it shows. */
const NAMES = {
  windows: 'tolvek-setup-windows',
  mac: 'tolvek-setup-macos',
  linux: 'tolvek-setup-linux',
  android: 'tolvek-setup-android',
  ios: 'tolvek-setup-ios-ipados',
  guide: 'tolvek-feature-guide',
} as const;
export type FilmId = keyof typeof NAMES;

export interface Chapter {
  index: number;
  /** The step it shows. */
  id: string;
  title: string;
  /** In seconds, as are all times here. */
  start: number;
  end: number;
  /** When each line of the step begins to be done. */
  lines: number[];
}

/** What is kept beside a film. */
export interface FilmRecord {
  video: string;
  /** The day it was made. */
  made: string;
  duration: number;
  chapters: Chapter[];
}

export interface Film extends FilmRecord {
  id: FilmId;
  name: string;
}

export const filmName = (id: FilmId): string => NAMES[id];

export function filmsIn(folder: string): Film[] {
  return (Object.keys(NAMES) as FilmId[]).flatMap((id) => {
    const name = NAMES[id];
    const record = join(folder, `${name}.chapters.json`);
    if (!existsSync(record) || !existsSync(join(folder, `${name}.mp4`))) return [];
    return [{ ...(JSON.parse(readFileSync(record, 'utf8')) as FilmRecord), id, name }];
  });
}

export interface Step {
  id: string;
  title: string;
  lines: string[];
}

/** The written steps of a section: what a film of it shows. */
export function stepsOf(body: string, section: string, facts: ReadonlySet<string>): Step[] {
  const [, own = ''] = standing(body, facts).split(new RegExp(`^## .+ \\{#${section}\\}$`, 'm'));
  const [whole = ''] = own.split(/^## /m);
  return whole
    .split(/^### /m)
    .slice(1)
    .flatMap((step) => {
      const [head = '', ...lines] = step.split('\n').filter(Boolean);
      const [, title, id] = /^(.+) \{#([\w-]+)\}$/.exec(head) ?? [];
      return title && id ? [{ id, title, lines }] : [];
    });
}

/** 66.4 seconds are "1:06". */
export const clock = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;

const stamp = (seconds: number): string => {
  const whole = new Date(Math.round(seconds * 1000)).toISOString();
  return whole.slice(11, 23);
};

/** Between two texts, so that they never stand there together. */
const GAP = 0.05;

/** A track of texts, each from its moment to the next one's. */
export function track(texts: readonly (readonly [from: number, to: number, text: string])[]): string {
  const cues = texts.map(([from, to, text]) => `${stamp(from)} --> ${stamp(to - GAP)}\n${text}\n`);
  return `WEBVTT\n\n${cues.join('\n')}`;
}

/** A written text as it is said in a film: without its links and marks. */
const spoken = (text: string): string =>
  text
    .replace(/\[(.+?)\]\(.+?\)/g, '$1')
    .replace(/\*\*(.+?)\*\*/g, '$1')
    .replace(/&/g, '&amp;')
    .replace(/</g, '&lt;');

const named = (kind: string, lang: string): string => `${kind}${lang === 'en' ? '' : `-${lang}`}.vtt`;

/** What lies beside the films in one language: their chapters, and what is said, in the words of the written steps. */
export function filmTracks(
  films: readonly Film[],
  body: string,
  lang: string,
  say: (english: string) => string,
  facts: ReadonlySet<string>,
): [path: string, text: string][] {
  return films.flatMap(({ id, name, chapters }): [string, string][] => {
    const steps = new Map(stepsOf(body, id, facts).map((step) => [step.id, step]));
    const shown = chapters.flatMap((chapter) => {
      const step = steps.get(chapter.id);
      return step ? [{ ...chapter, step }] : [];
    });
    const said = shown.flatMap(({ step, lines, end }) =>
      step.lines.slice(0, lines.length).map((line, i) => {
        const from = lines[i] as number;
        return [from, lines[i + 1] ?? end, spoken(say(line))] as const;
      }),
    );
    const titles = shown.map(({ start, end, step }) => [start, end, spoken(say(step.title))] as const);
    return [
      [`videos/${name}.${named('chapters', lang)}`, track(titles)],
      [`videos/${name}.${named('subtitles', lang)}`, track(said)],
    ];
  });
}

/** How a page shows the films whose steps it has: above a section, and the way to its second beside each step. */
export function filmMarkup(
  films: readonly Film[],
  lang: string,
  say: (english: string) => string,
): { above(section: string, title: string): string; beside(step: string): string } {
  // Asked for also where there is no film: what a language lacks can't depend on the machine.
  const download = say('Download the film');
  const of = (kind: string, name: string) => `src="/videos/${name}.${named(kind, lang)}" srclang="${lang}"`;
  return {
    above(section, title) {
      const film = films.find(({ id }) => id === section);
      if (!film) return '';
      const { id, name } = film;
      return `<figure class="film"><video class="setupvid" id="v-${id}" src="/videos/${name}.mp4" poster="/social/${name}.webp" width="1920" height="1080" controls playsinline preload="metadata" aria-label="${title}"><track kind="chapters" ${of('chapters', name)} default><track kind="subtitles" ${of('subtitles', name)} label="${lang.toUpperCase()}" default></video><figcaption><a href="/videos/${name}.mp4" download>${download}</a></figcaption></figure>`;
    },
    beside(step) {
      for (const { id, chapters } of films) {
        const chapter = chapters.find((each) => each.id === step);
        if (!chapter) continue;
        const { start, end } = chapter;
        return `<a class="chap" id="at-${step}" href="#${step}" data-video="v-${id}" data-t="${start}" data-end="${end}" aria-labelledby="at-${step} ${step}">{{icon play-fill 14}}${clock(start)}</a>`;
      }
      return '';
    },
  };
}

/** What search engines are told of the films. */
export function filmData(
  films: readonly Film[],
  own: string,
  origin: string,
  lang: string,
  about: (id: string) => string,
  say: (english: string) => string,
): object[] {
  return films.map(({ id, name, made, duration, chapters }) => ({
    '@type': 'VideoObject',
    '@id': `${own}#${id}`,
    url: `${own}#${id}`,
    name: about(id),
    description: chapters.map(({ title }) => say(title)).join(', '),
    thumbnailUrl: `${origin}/social/${name}.webp`,
    uploadDate: made,
    duration: `PT${Math.round(duration)}S`,
    contentUrl: `${origin}/videos/${name}.mp4`,
    inLanguage: lang,
    hasPart: chapters.map(({ id, title, start, end }) => ({
      '@type': 'Clip',
      name: say(title),
      startOffset: Math.floor(start),
      endOffset: Math.ceil(end),
      url: `${own}#${id}`,
    })),
  }));
}
