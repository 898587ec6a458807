// The films of the page on setting up (`npm run films`): what is kept beside each, and what the site makes of it.
import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { escaped, readPage } from './page-text.ts';

export const FILMS = resolve(import.meta.dirname, '../films');
const PAGE = resolve(import.meta.dirname, '../web/pages/setup.md');

/** The sections of the page that were filmed, and what their films are called. */
export const FILMED = { linux: 'tolvek-setup-linux', guide: 'tolvek-feature-guide' } as const;
export type FilmId = keyof typeof FILMED;

export interface Film {
  id: FilmId;
  name: string;
  title: string;
  /** The day it was made. */
  made: string;
  /** In seconds, as are all times here. */
  duration: number;
  /** One for each step. `lines` are its English words, each with the second at which it begins to be done. */
  chapters: { id: string; title: string; start: number; end: number; lines: [at: number, said: string][] }[];
}

export const films = (): Film[] =>
  Object.values(FILMED).map((name) => JSON.parse(readFileSync(join(FILMS, `${name}.json`), 'utf8')) as Film);

/** The written steps of a section: what a film of it shows. */
export function stepsOf(section: FilmId): {
  title: string;
  steps: { id: string; title: string; lines: string[] }[];
} {
  const { body } = readPage(readFileSync(PAGE, 'utf8'));
  const [, title = '', own = ''] = body.split(new RegExp(`^## (.+) \\{#${section}\\}$`, 'm'));
  const [whole = ''] = own.split(/^## /m);
  const steps = whole.split(/^### (.+) \{#([\w-]+)\}$/m).slice(1);
  return {
    title,
    steps: steps.flatMap((title, i) =>
      i % 3
        ? []
        : [{ title, id: steps[i + 1] ?? '', lines: (steps[i + 2] ?? '').split('\n').filter(Boolean) }],
    ),
  };
}

/** 66.4 seconds are "1:06". */
const clock = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;

/** A track of texts, each until shortly before the next one, so that two never stand there together. */
function track(texts: (readonly [at: number, text: string])[], end: number): string {
  const stamp = (seconds: number) => new Date(Math.round(seconds * 1000)).toISOString().slice(11, 23);
  const spoken = (text: string) => escaped(text.replace(/\[(.+?)\]\(.+?\)/g, '$1').replaceAll('**', ''));
  const cues = texts.map(
    ([at, text], i) => `${stamp(at)} --> ${stamp((texts[i + 1]?.[0] ?? end) - 0.05)}\n${spoken(text)}\n`,
  );
  return `WEBVTT\n\n${cues.join('\n')}`;
}

const trackOf = (kind: string, { name }: Film, lang: string): string =>
  `videos/${name}.${kind}${lang === 'en' ? '' : `-${lang}`}.vtt`;

/** What lies beside the films in one language: their chapters, and what is said. */
export const filmTracks = (lang: string, say: (english: string) => string): [path: string, text: string][] =>
  films().flatMap((film) => {
    const titles = film.chapters.map(({ start, title }) => [start, say(title)] as const);
    const lines = film.chapters.flatMap(({ lines }) => lines.map(([at, line]) => [at, say(line)] as const));
    return [
      [trackOf('chapters', film, lang), track(titles, film.duration)],
      [trackOf('subtitles', film, lang), track(lines, film.duration)],
    ];
  });

/** What the site tells of the chapters to whoever asks. */
export function filmRecords(): [path: string, text: string][] {
  const all = films().map(({ name, duration, chapters }) => ({
    video: `${name}.mp4`,
    duration,
    chapters: chapters.map(({ title, start, end }, index) => ({ index, title, start, end })),
  }));
  return [
    ...all.map((each): [string, string] => [
      `videos/${each.video.replace('.mp4', '.chapters.json')}`,
      JSON.stringify(each),
    ]),
    ['videos/all-chapters.json', JSON.stringify(all)],
  ];
}

/** How the page shows them: above a section, and the way to its second beside each step. */
export function filmMarkup(lang: string, say: (english: string) => string) {
  const shown = films();
  return {
    above(section: string, title: string): string {
      const film = shown.find(({ id }) => id === section);
      if (!film) return '';
      const { id, name } = film;
      const of = (kind: string) =>
        `kind="${kind}" src="/${trackOf(kind, film, lang)}" srclang="${lang}" default`;
      return `<figure class="film"><video class="setupvid" id="v-${id}" src="/videos/${name}.mp4" poster="/social/${name}.webp" width="1920" height="1080" controls playsinline preload="metadata" aria-label="${title}"><track ${of('chapters')}><track ${of('subtitles')} label="${lang.toUpperCase()}"></video><figcaption><a href="/videos/${name}.mp4" download>${escaped(say('Download the video'))}</a></figcaption></figure>`;
    },
    beside(step: string): string {
      const film = shown.find(({ chapters }) => chapters.some(({ id }) => id === step));
      const chapter = film?.chapters.find(({ id }) => id === step);
      if (!chapter) return '';
      const { start, end } = chapter;
      return `<a class="chap" id="at-${step}" href="#${step}" data-video="v-${film?.id}" data-t="${start}" data-end="${end}" aria-labelledby="at-${step} ${step}">{{icon play-fill 14}}${clock(start)}</a>`;
    },
  };
}

/** What search engines are told of them. */
export const filmData = (
  own: string,
  origin: string,
  lang: string,
  say: (english: string) => string,
): object[] =>
  films().map(({ id, name, title, made, duration, chapters }) => ({
    '@type': 'VideoObject',
    '@id': `${own}#${id}`,
    url: `${own}#${id}`,
    name: say(title),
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
