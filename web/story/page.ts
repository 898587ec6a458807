// The story page: whoever has its address sees what Tolvek does, and has their own day planned. English only. The build
// draws all of it; scripts move the opening and ask the engine.
import { harbourPicture, rich } from '../landing/draw.ts';
import { opening } from './opening.ts';
import { changing, nowCard, saying, starting } from './phones.ts';
import { type Drawing, drawing } from './vignettes.ts';
import { watch } from './watch.ts';

/**
 * Both functions hand back what they are given, so the texts and addresses that pass through them
 * while rich draws the danger paragraph come out unchanged.
 */
const ENGLISH = { say: (english: string) => english, to: (address: string) => address };

/**
 * The textarea starts with this, put between its tags as HTML, so an angle bracket or ampersand
 * added here would need escaping. It mixes fixed times, a weekly repeat, a deadline and a count
 * with a length: 12 videos of 45 minutes come to 9 hours.
 */
const EXAMPLE =
  'Gym at 8 in the morning for an hour. Lectures from 10 to 1 every Monday and Wednesday. Call mum at 4 in the afternoon and dinner with Sam at 6 today. Essay due Friday, about 6 hours of writing. 12 lecture videos of 45 minutes each before the exam on 15 December.';

/**
 * The heading's id is the section's id plus -h, which is where section points its label, so both
 * must be given the same id. Without a line, no second paragraph is drawn.
 */
const head = (id: string, kicker: string, title: string, line = '') =>
  `<header><p class="over">${kicker}</p><h2 id="${id}-h">${title}</h2>${line && `<p>${line}</p>`}</header>`;
/**
 * The id is also the target of links such as #play and #engine, so a renamed section needs its
 * links changed too. The inner HTML must hold the heading from head, or the label points at
 * nothing. In storyPage the calls alternate band, starting with play, so a section put in between
 * upsets the pattern.
 */
const section = (id: string, inner: string, band = false) =>
  `<section id="${id}" aria-labelledby="${id}-h"${band ? ' class="band"' : ''}><div class="page-x">${inner}</div></section>`;
/**
 * The optional third member is a short line between picture and text, such as 9:00 in the ai
 * section. The kind ends a class name, so 'two' gives pictures--two. Names are typed as Drawing,
 * so a misspelt one fails the type check.
 */
const drawn = (items: readonly (readonly [name: Drawing, said: string, over?: string])[], kind = 'how') =>
  `<ul class="pictures pictures--${kind}">${items.map(([name, said, over]) => `<li>${drawing(name)}${over ? `<p class="when">${over}</p>` : ''}<p>${said}</p></li>`).join('')}</ul>`;

/** The harbour as it grows, and over its corner what Tolvek says meanwhile. */
const harbour =
  () => `<div class="hero-now">${harbourPicture()}<p class="watch-pills" aria-hidden="true"><span><i class="lit"></i><b>6</b> lights today</span><span><i></i><b>1,240</b></span></p>
<div class="card phonecard" role="img" aria-label="Tolvek's Now screen">${nowCard()}</div></div>`;

/**
 * The third member is the function itself, which how calls when it draws the step. Without as
 * const the scene names would widen to string and drawing would refuse them. The curly apostrophes
 * become straight when storyPage replaces them across the finished page.
 */
const STEPS = [
  ['Say it. It’s planned.', 'talk', saying],
  ['One next step. Start.', 'go', starting],
  ['The day changes. So does the plan.', 'steer', changing],
] as const;

/**
 * The number shown is the place in STEPS plus one, so reordering the steps renumbers them. Each
 * card() returns a phone with data-scene on it, which is how startPhones finds what to play.
 */
const how = () =>
  `<ol class="steps">${STEPS.map(([title, scene, card], i) => `<li><div><p class="count">${i + 1}</p><h3>${title}</h3>${drawing(scene)}</div>${card()}</li>`).join('')}</ol>`;

/**
 * The fields have ids but no names, so a plain browser submission would carry none of them and a
 * script has to read them. Only day-go submits, as the other buttons are type="button". The
 * answers are a live region, so screen readers announce what is put there, and tabindex -1 lets a
 * script move focus to the danger paragraph without adding a tab stop.
 */
const engine = () => `<div class="engine">
<form id="day" autocomplete="off" data-rest="/site/danger.js" data-ear="/ear.js">
<div class="field"><label for="day-text">Your day</label><textarea class="input" id="day-text" rows="7" maxlength="2000">${EXAMPLE}</textarea></div>
<fieldset><legend>How today feels</legend><div class="seg"><button type="button" class="on" aria-pressed="true" data-energy="">Normal</button><button type="button" aria-pressed="false" data-energy="low">Low energy</button><button type="button" aria-pressed="false" data-energy="high">Lots of energy</button></div></fieldset>
<div class="field"><label for="day-bed">Bedtime</label><input class="input" id="day-bed" type="time" value="23:00"></div>
<div class="btns"><button class="btn btn--primary" id="day-go">Plan my day</button><button class="btn btn--secondary" type="button" id="day-again" disabled>Replan from now</button></div>
<p role="status" id="day-status"></p>
<p class="danger" id="day-danger" role="alert" tabindex="-1" hidden>${rich(ENGLISH, 'danger')}</p>
</form>
<div class="answers" aria-live="polite">
<h3>What Tolvek read</h3><div class="card" id="day-read"><p class="note">Your message, item by item, appears here.</p></div>
<h3>Do this now</h3><div class="card" id="day-now"><p class="note">The one next step, and why.</p></div>
<h3>Today, placed</h3><div class="card" id="day-placed"><p class="note">Your day, around what is fixed.</p></div>
</div>
</div>
<p class="no-scripts">Planning your own day needs scripts, which are off in this browser.</p>`;

/**
 * The first member picks the drawing and the second is the text under it. As in STEPS, as const
 * keeps the names narrow enough for drawn to accept.
 */
const PAIN = [
  ['freeze', 'Can’t start'],
  ['pile', 'Too much at once'],
  ['break', 'Plans fall apart'],
  ['gap', 'Hard to restart'],
] as const;
/**
 * These pairs have no third member, so drawn leaves out the line between picture and text.
 */
const CARE = [
  ['eat', 'Meals on time'],
  ['meds', 'Meds, with a reminder'],
  ['sleep', 'A bedtime that holds'],
  ['light', 'Lighter on hard days'],
] as const;

/** `site` is where it is found. */
export const storyPage = (site: string): string =>
  `<a class="skiplink" href="#main">Skip to the main content</a>
<header class="sitehead"><a class="brand" href="/pull" translate="no"><img src="/icon-64.webp" width="26" height="26" alt=""><span>Tolvek</span></a>
<nav class="siteacts" aria-label="On this page"><a class="btn btn--tertiary btn--small" href="#play">Watch it play</a><a class="btn btn--tertiary btn--small" href="#how">How it works</a><a class="btn btn--tertiary btn--small" href="#care">Wellbeing</a><a class="btn btn--tertiary btn--small" href="#engine">Try the engine</a><a class="btn btn--secondary btn--small stays" href="#engine">Try it</a></nav></header>
<main id="main" class="front" tabindex="-1">
${opening()}
<section id="hero" class="hero" aria-labelledby="hero-h"><div class="page-x"><div class="hero-say"><p class="over">For students and neurodivergent minds</p><h1 id="hero-h">Knowing what to do is the easy part. <em>Tolvek takes over the hard part.</em></h1><p class="lead">Your whole plan, turned into one next step. Every session lights a window in your harbour.</p><div class="btns"><a class="btn btn--primary" href="#ask">Start your plan this week</a><a class="btn btn--secondary" href="#play">Watch it play</a></div><ul class="promises"><li>No streaks to break</li><li>Works offline</li><li>Works without AI</li></ul></div>
${harbour()}</div></section>
${section('play', head('play', 'Watch it play', 'Start one thing. Your harbour grows.') + watch(), true)}
${section('pain', head('pain', 'What gets in the way', 'The plan was never the problem.') + drawn(PAIN))}
${section('how', head('how', 'How it works', 'Tolvek takes the hard part.') + how(), true)}
${section('care', head('care', 'Wellbeing, built in', 'Planned around you, not just your tasks.') + drawn(CARE))}
${section(
  'different',
  head('different', 'What others don’t do', 'Others store the list. Tolvek gets you moving.') +
    drawn(
      [
        ['them', 'Other apps: everything, all at once'],
        ['us', 'Tolvek: the next step, and why'],
      ],
      'two',
    ),
  true,
)}
${section(
  'ai',
  `${head('ai', 'Why not just ask an AI?', 'A chat writes the plan. Tolvek keeps it moving.')}${drawn([
    ['aiask', 'You ask, it writes a plan', '9:00'],
    ['aimove', 'The day moves', '11:40'],
    ['aiwait', 'It waits to be asked again', '12:15'],
    ['aisail', 'The plan moves with you', 'With Tolvek'],
  ])}<p class="note">A chat is good at answers when you ask. It does not know that a lecture ran over, that lunch was skipped or that now is the time to start. Tolvek plans around fixed times, meals and sleep, and puts one next step in front of you.</p>`,
)}
${section('engine', head('engine', 'Try the engine', 'Type your day. Watch Tolvek plan it.', 'Tolvek’s real engine. No AI guessing. Nothing stored.') + engine(), true)}
<section id="ask" aria-labelledby="ask-h"><div class="page-x">${drawing('aboard')}<h2 id="ask-h">Start your plan this week.</h2><p>Tell Tolvek your week tonight. Start tomorrow with one next step.</p><a class="btn btn--primary" href="/login">Start now</a><p class="where-it-runs">${site} · iPhone, Android, Windows, Mac and the web</p></div></section>
</main>
<footer class="sitefoot"><p>Tolvek · Calm the noise, Make your choice.</p><p><a href="/changelog">Changelog</a> <a href="/privacy">Privacy</a> <a href="/impressum">Impressum</a></p></footer>`.replaceAll(
    '’',
    "'",
  );
