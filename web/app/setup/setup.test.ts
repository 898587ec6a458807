// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { coerce } from '../core/coerce.ts';
import { setDev } from '../core/device.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { applyProfile } from './profile.ts';
import { obqAnswers } from './questions.ts';
import { recommendedPlan } from './recommended.ts';
import { rowOf, setupAccepts } from './rows.ts';
import { voiceLines } from './voice.ts';
import { finishManualSetup, msAddSite, msBack, msNext, msPick, startManualSetup } from './walk.ts';

// The state is shared by the whole module, and the tests write straight into S. Each one therefore
// starts from its own clone, so that nested lists and records changed by one test do not reach the
// DEFAULTS of the next.
beforeEach(() => {
  replaceState(clone(DEFAULTS));
  vi.stubGlobal('TOLVEK_FLAG', () => true);
});

// The second note holds "late" inside "Related" and "early" inside "clearly". Both lists must stay
// empty there, so a word counts only when it stands by itself.
test.each([
  ['I feel overwhelmed and my phone pulls me in', ['many', 'pulled'], []],
  ['Related work that is clearly mine', [], []],
  ['I work late at night', [], ['late']],
])('a note says what an answer would: %s', (note, struggle, peak) => {
  obqAnswers().notes = { want: note };
  applyProfile();
  expect([S.profile?.struggle, S.profile?.peak]).toEqual([struggle, peak]);
});

// Columns are the answers, session length, short break, reason for the length, and the start and
// end of the day. A span that names a length wins over the struggle: 'big' with '90' gives 90 and
// no reason. 'varies' names none, so 'big' decides and gives 25 with 'short'; 'varies' alone also
// gives 25, but without a reason.
test.each([
  [{}, 50, 10, null, '08:00', '22:00'],
  [{ struggle: ['big'] }, 25, 5, 'short', '08:00', '22:00'],
  [{ struggle: ['big'], span: '90' }, 90, 10, null, '08:00', '22:00'],
  [{ struggle: ['big'], span: 'varies' }, 25, 5, 'short', '08:00', '22:00'],
  [{ span: 'varies' }, 25, 5, null, '08:00', '22:00'],
  [{ peak: ['late'] }, 50, 10, null, '22:00', '23:00'],
  [{ peak: ['early', 'evening'] }, 50, 10, null, '05:00', '22:00'],
])('what is recommended to %j', (said, len, rest, why, start, end) => {
  // The answers are written into the object that obqAnswers hands out, and recommendedPlan takes
  // no argument, so this works only while both look at the same object.
  Object.assign(obqAnswers(), said);
  const entries = recommendedPlan();
  expect([S.prefLen, S.blockCfg.shortBreak, S.hours.start, S.hours.end]).toEqual([len, rest, start, end]);
  expect(entries.find(([row]) => row === 'len')).toEqual(['len', why]);
});

test('lists that arrive as texts are no answer, and notes outlive the repair', () => {
  // A text in place of a list becomes an empty list instead of a list of one. Inside a real list
  // only the bad entry goes: the 5 is dropped and 'late' stays.
  const { profile } = coerce({
    profile: { struggle: 'pulled', peak: [5, 'late'], notes: { want: 'quiet' } },
  });
  expect(profile).toMatchObject({ struggle: [], peak: ['late'], notes: { want: 'quiet' } });
});

test('only what a row offers can be set', () => {
  const takes = (id: string, ...values: unknown[]) => values.map((value) => setupAccepts(rowOf(id), value));
  // A choice may come as text or as number, so '50' and 50 are the same answer.
  expect(takes('len', '50', 50, 0, '', null)).toEqual([true, true, false, false, false]);
  // The empty text has to be refused by itself: Number('') is 0, which a volume range could
  // otherwise let through.
  expect(takes('envVol', '100', 105, '')).toEqual([true, false, false]);
  expect(takes('nothing', 'x')).toEqual([false]);
});

test('whoever has sessions run their shortcuts can add them there and then', () => {
  const link = 'https://www.icloud.com/shortcuts/abc';
  // The row is fetched anew at each call, because what it offers depends on the links and the
  // preference set at that moment.
  const offered = () => String(rowOf('focusAuto')?.extra).includes(link);
  const seen = [offered()];
  S.shortcutLinks = { focus: link, unfocus: '' };
  for (const pref of ['auto', 'never'] as const) {
    S.focusPref = pref;
    seen.push(offered());
  }
  expect(seen).toEqual([false, true, false]);
});

test('the walk counts to sixteen on every device, and the summary reads five of them back', () => {
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  // finishManualSetup turns to the device's own setup and returns early while needsDeviceSetup()
  // holds; setupChanged would then stay empty.
  setDev({ setupDone: true });
  const head = () => document.querySelector('.asked-head > span')?.textContent;
  startManualSetup();
  const seen = [head()];
  // Seven presses from question 1 end on 9, because 8 does not apply here. Its number is passed
  // over, not reused, and the way back from 9 lands on 7.
  for (let i = 0; i < 7; i++) {
    msNext();
    seen.push(head());
  }
  msBack();
  seen.push(head());
  // A computer has no focus automation to ask about.
  expect(seen.map((line) => line?.match(/^\d+ of \d+/)?.[0])).toEqual(
    [1, 2, 3, 4, 5, 6, 7, 9, 7].map((n) => `${n} of 16`),
  );
  // A row edited outside the fixed five must not find its way into what is read back.
  S.setupEdited = ['idle'];
  finishManualSetup();
  const back = ['window', 'len', 'sessPing', 'envMode', 'block'];
  expect(S.setupChanged).toEqual(back.map((id) => [id, null]));
});

test('a press in the walk answers the question that stands there, with what it offers', () => {
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  startManualSetup();
  // Picking does not move on, so both values go to the first question. It does not offer 'never',
  // and 'free' stays.
  for (const value of ['free', 'never']) msPick(value);
  msNext();
  msPick('fixed');
  // An address is cut down to its bare host in small letters, a name without a dot is refused, and
  // the same host is held once.
  for (const site of ['https://www.Reddit.com/r/all', 'localhost', 'reddit.com']) msAddSite(site);
  expect([S.window, S.capMode, S.blockSites]).toEqual(['free', 'fixed', ['reddit.com']]);
});

test('no line in own wording blames anybody', () => {
  const said = {
    welcome: ' Welcome back ',
    emptyNow: 'You are behind',
    startNudge: 'a'.repeat(161),
    other: 'x',
  };
  // Only the trimmed welcome is left: "behind" is a banned word, 161 characters are one over the
  // limit, and 'other' is no slot.
  expect(voiceLines(said)).toEqual({ welcome: 'Welcome back' });
});
