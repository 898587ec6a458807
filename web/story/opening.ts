// The opening's picture, drawn by the build as it stands at the end.
import { shipMark } from '../landing/figure.ts';
import { BADGES, CARDS, CHIPS, lastStyle } from './timeline.ts';

/** A part that the script moves, by its name in the timeline. */
const part = (name: string, inner: string, tag = 'g', more = '') =>
  `<${tag} data-tl="${name}" style="${lastStyle(name)}"${more}>${inner}</${tag}>`;

/**
 * The text goes in as markup, unescaped: callers can pass a tspan or an entity, but a bare
 * ampersand or angle bracket would be read as markup too. The extra attributes must begin with a
 * space, since they follow a closing quote.
 */
const words = (x: number, y: number, size: number, said: string, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}"${more}>${said}</text>`;
const rect = (x: number, y: number, w: number, h: number, r: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}"${more}/>`;
const ellipses = (
  fill: string,
  ...all: readonly (readonly [x: number, y: number, rx: number, ry: number])[]
) =>
  `<g fill="${fill}">${all.map(([x, y, rx, ry]) => `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}"/>`).join('')}</g>`;
/**
 * Runs from top to bottom, because x2 is 0 and y2 is 1. The id has to match the url() of the
 * rectangle that it fills.
 */
const sky = (id: string, ...stops: readonly (readonly [at: string, colour: string])[]) =>
  `<linearGradient id="${id}" x2="0" y2="1">${stops.map(([at, colour]) => `<stop offset="${at}" stop-color="${colour}"/>`).join('')}</linearGradient>`;
const CENTRE = ' text-anchor="middle"';

/** Scattered, and the same in every build. */
const scattered = (i: number, salt: number, from: number, to: number) => {
  // The fraction of a large sine, from 0 up to 1; Math.floor makes it work for negatives, -3.25
  // giving 0.75. Without the + 1, sin(0) would put the first item at the start of its range for
  // any salt.
  const part = Math.sin((i + 1) * salt) * 10_000;
  return from + (part - Math.floor(part)) * (to - from);
};

const stars = () =>
  Array.from({ length: 70 }, (_, i) => {
    // One salt per attribute, so that a star's position, size and brightness don't move together.
    const at = (salt: number, from: number, to: number, digits: number) =>
      scattered(i, salt, from, to).toFixed(digits);
    return `<circle cx="${at(12.9898, -600, 1800, 0)}" cy="${at(78.233, 0, 400, 0)}" r="${at(39.425, 0.8, 1.8, 1)}" opacity="${at(4.1414, 0.35, 0.85, 2)}"/>`;
  }).join('');

/** Six gusts of it, each a little later. */
const rain = () =>
  Array.from({ length: 6 }, (_, gust) => {
    const drops = Array.from({ length: 10 }, (_, k) => {
      // Counts on across the gusts, 0 to 59, so that they don't share their drops: drop 3 of gust
      // 2 is 23.
      const i = 10 * gust + k;
      const x = scattered(i, 12.9898, 500, 1140).toFixed(0);
      return `M${x} ${scattered(i, 78.233, 140, 460).toFixed(0)}l-5 16`;
    });
    // A negative delay starts the animation at once, partway through: gust 3 begins 0.35 seconds
    // in.
    return `<path class="rain" style="animation-delay:-${(gust * 0.7) / 6}s" d="${drops.join('')}"/>`;
  }).join('');

/**
 * The lines start 30 units apart, so their crests aren't drawn in step. Each runs 40 + 91 × 40 =
 * 3680 units, past the sea's right edge at 2400 even from the last start, -1140. Durations and
 * opacities go by index, so another line needs an entry in both.
 */
const waves = () =>
  [512, 548, 592]
    .map(
      (y, i) =>
        `<path class="swells" style="animation-duration:${[5, 7, 9][i]}s" fill="none" stroke="#A8CBE0" stroke-width="2" opacity="${[0.3, 0.22, 0.15][i]}" d="M${-1200 + 30 * i} ${y}q20-6 40 0${'t40 0'.repeat(91)}"/>`,
    )
    .join('');

/**
 * Badges come after the cards, since later shapes are painted over earlier ones. Part names are
 * made from the index, so a new order here also changes which style a card gets.
 */
const cards = () =>
  CARDS.map(([label, x, y, width], i) =>
    part(
      `card${i}`,
      rect(x, y, width, 34, 8, '#F4F7FB') + words(x + 12, y + 22, 14, label),
      'g',
      ' class="mid"',
    ),
  ).join('') +
  BADGES.map(([card, said, colour], k) => {
    const [, x, y, width] = CARDS[card] as (typeof CARDS)[number];
    // The width is estimated, 7 units a letter and 18 for the ends: seven letters make 67. On a
    // card from 100 to 260 that badge runs from 201 to 268, 8 beyond the card's edge.
    const wide = 7 * said.length + 18;
    const left = x + width - wide + 8;
    return part(
      `badge${k}`,
      rect(left, y - 12, wide, 22, 11, colour) +
        words(left + wide / 2, y + 3, 11.5, said, `${CENTRE} font-weight="700"`),
      'g',
      ' class="mid"',
    );
  }).join('');

const chips = () =>
  CHIPS.map(([said, x, y, width], k) =>
    part(
      `chip${k}`,
      rect(x, y, width, 28, 14, '#ffffff22', ' stroke="#ffffff66"') +
        words(x + width / 2, y + 19, 13, said, `${CENTRE} class="pale"`),
    ),
  ).join('');

const person = () => {
  // Both postures are in the markup, each with its own style from the timeline. Their body lines
  // end at 800 440, where the shared legs meet, so a change to either must keep that point.
  const body = (name: string, d: string, x: number, y: number, mouth: string) =>
    part(name, `<path d="${d}"/><circle cx="${x}" cy="${y}" r="14"/><path stroke-width="2.5" d="${mouth}"/>`);
  return part(
    'person',
    `<g class="person"><path d="M788 470l12-30 12 30"/>${body('sad', 'M799 398q-6 20 1 42M798 406l-13 28M798 406l12 30', 793, 386, 'M787 394q5-4 10 0')}${body('happy', 'M800 396v44M800 404l-19-16M800 404l19 24', 800, 381, 'M794 385q6 6 12 0')}</g>`,
  );
};

/**
 * The outer group carries the class and the inner one the inline style, which on a single element
 * would win over the class's rules. The strokes lie 5 above the rows' baselines, 246, 272 and 298,
 * so a row that moves needs its stroke moved too.
 */
const chat = () =>
  `<g class="chat-in">${part(
    'chat',
    [
      `<path fill="#F4F7FB" d="M316 150h230a16 16 0 0 1 16 16v146a16 16 0 0 1-16 16l6 22-34-22H316a16 16 0 0 1-16-16V166a16 16 0 0 1 16-16z"/>`,
      rect(430, 166, 116, 26, 13, '#1F4256'),
      words(488, 184, 13, 'Plan my day', `${CENTRE} class="pale"`),
      words(318, 216, 14, 'Here is your plan:'),
      ...['9:00&#160; Essay', '11:00&#160; Lecture videos', '13:00&#160; Gym'].map((said, i) =>
        part(`row${i}`, words(318, 246 + 26 * i, 15, said, ' font-weight="600"')),
      ),
      part('strike', '<path stroke="#E5706B" stroke-width="3" d="M314 241h110M314 267h170M314 293h100"/>'),
      part(
        'old',
        rect(478, 138, 92, 26, 13, '#E5706B') +
          words(524, 155, 12, 'Out of date', `${CENTRE} font-weight="700"`),
        'g',
        ' class="mid"',
      ),
    ].join(''),
    'g',
    ' class="mid"',
  )}</g>`;

const today = () => {
  const row = (y: number, colour: string, said: string) =>
    `<circle cx="388" cy="${y - 5}" r="5" fill="${colour}"/>${words(402, y, 15, said)}`;
  return `<g class="today-in">${part(
    'today',
    [
      rect(360, 190, 300, 160, 16, '#F4F7FB'),
      words(380, 214, 12, 'Today', ' font-weight="600"'),
      rect(372, 224, 276, 34, 9, '#F6E3BD'),
      row(246, '#E5A43B', '<tspan font-weight="700">Now: Stats essay</tspan>'),
      words(638, 246, 14, '35 min', ' text-anchor="end"'),
      row(282, '#4C9A7A', '12:30 Lunch'),
      row(308, '#8B98A7', '16:00 Call mum'),
      row(334, '#1F4256', '22:15 Wind down'),
    ].join(''),
  )}</g>`;
};

const CAPTIONS = [
  ['cap1', 'Too much, all at once.', 'Deadlines slip, tasks pile up, and meals and sleep go first.'],
  ['capai', 'An AI chat writes the plan.', 'Then the day moves, and it waits for you to ask again.'],
  ['cap2', 'Then Tolvek comes in.', 'It takes over the hard part.'],
  ['cap3', 'One next step. A plan that bends.', 'And time to eat, rest and sleep.'],
] as const;

/**
 * Captions and scene are hidden from screen readers, so this sentence tells them the story
 * instead.
 */
const LABEL =
  'Too much to do. An AI chat writes a plan and the day breaks it. Then Tolvek comes in and takes over the hard part';

/**
 * Shapes are painted in document order: the night lies over the plain sky and under the storm. The
 * ship's place is set on a group around it, because a CSS transform in a part's style would
 * replace a transform attribute on the same element.
 */
export const opening =
  (): string => `<section id="story" data-tl="story" style="${lastStyle('story')}" aria-label="${LABEL}">
<div class="captions" aria-hidden="true">${CAPTIONS.map(([name, first, second]) => part(name, `<b>${first}</b><span>${second}</span>`, 'p')).join('')}</div>
<svg id="scene" viewBox="0 0 1200 640" preserveAspectRatio="xMidYMax slice" aria-hidden="true" focusable="false">
<defs>${sky('sk1', ['0', '#2A333F'], ['1', '#4B5868'])}${sky('sk2', ['0', '#13283A'], ['.6', '#1E3447'], ['1', '#3C5A6E'])}${sky('se1', ['0', '#3A4756'], ['1', '#1E2630'])}${sky('se2', ['0', '#1A3040'], ['1', '#0B1A26'])}</defs>
${rect(-1200, 0, 3600, 640, 0, 'url(#sk1)')}${part('night', rect(-1200, 0, 3600, 640, 0, 'url(#sk2)'))}${part('stars', stars(), 'g', ' fill="#fff"')}
${part('storm', `${ellipses('#46525F', [640, 96, 140, 44], [830, 76, 170, 54], [1010, 100, 150, 46])}${ellipses('#566376', [560, 124, 100, 32], [720, 118, 130, 38], [900, 122, 150, 40], [1070, 128, 110, 34])}<g stroke="#AEBFD0" stroke-width="1.4" opacity=".5">${rain()}</g>`)}
${rect(-1200, 496, 3600, 144, 0, 'url(#se1)')}${part('nightsea', rect(-1200, 496, 3600, 144, 0, 'url(#se2)'))}${waves()}
<path fill="#161D27" d="M688 524q10-46 54-50l136-4q38 6 48 54z"/>
${cards()}
<g transform="translate(580 518)">${part('ship', `${part('wake', '<path fill="none" stroke="#A8CBE0" stroke-width="2.5" d="M-120-4h-90M-110 8h-130"/>')}<g class="bobs"><circle class="lamp" cy="-190" r="22" fill="#F4C76B" opacity=".25"/><circle cy="-190" r="6" fill="#F4C76B"/><g class="ship" transform="translate(-115.4 -184) scale(.26)">${shipMark()}</g></g>`)}</g>
${person()}${chips()}${chat()}${today()}
</svg>
<div class="story-acts"><button class="btn btn--secondary" type="button" id="skip" hidden>Skip</button><button class="btn btn--secondary" type="button" id="replay" hidden>Replay</button></div>
<a class="story-on" href="#hero">Scroll</a>
</section>`;
