// One question at a time, where the reply stands, with its answers as buttons. Everything that it does not touch is in
// the plan already.
import { hhmmToMin } from '../base/clock.ts';
import { validDay, weekdayOf } from '../base/days.ts';
import { esc, html, type Markup, on, press } from '../base/markup.ts';
import { t, weekdayName } from '../base/words.ts';
import { paint } from '../frame/paint.ts';
import { holdBack, replyLine } from './box.ts';
import { thingsOfPlan } from './known.ts';
import { type Choice, pending, type Question } from './pending.ts';
import { clockWords, dayWords } from './when-words.ts';

/**
 * A value that can't be read as an hour is shown as it came, and a missing one as empty text, so
 * the question can still be put.
 */
function clockText(time: unknown): string {
  const min = hhmmToMin(time);
  return min === null ? String(time ?? '') : clockWords(min);
}
const dayText = (day: unknown): string => (validDay(day) ? dayWords(day) : String(day ?? ''));

/**
 * The value is what a press sends to `answerMessage`; only the label is read by the person.
 */
type Answer = readonly [value: string, label: string];

/**
 * Without a pending message or a matching item, the title is empty and there is neither hour nor
 * day.
 */
const titled = (ref: string | undefined) => {
  const { intent, op } = pending?.msg.items.find((item) => item.ref === ref) ?? {};
  // What is said of known work has that one's name: "need another day" doesn't say whose.
  const keys = op && 'keys' in op ? op.keys : [];
  // The known name is used only when the operation points to exactly one thing. With several keys
  // the title from the intent stays.
  const known = keys.length === 1 && thingsOfPlan().find(({ key }) => key === keys[0]);
  return {
    title: known ? known.name : (intent?.title ?? ''),
    at: intent && 'kind' in intent ? intent.at : undefined,
    day: intent && 'kind' in intent ? intent.startDate : undefined,
  };
};

const idOf = (option: string | Choice): string => (typeof option === 'string' ? option : option.id);

function wordsFor(q: Question): { ask: string; answers: Answer[] } {
  const { title: thing, day } = titled(q.ref);
  const options = (q.options ?? []).map(idOf);
  const time = clockText(q.provided);
  const yes = t('v2.buddy.yes');
  // Only the label is made readable; the value stays raw. An option of 14:30 is shown in clock
  // words but sent back as 14:30. An option that is neither the word marker, an hour nor a date is
  // its own label.
  const label = (value: string): string => {
    if (value === '__word') return t('v2.clarify.dayWordKeep', { title: q.title ?? '' });
    if (/^\d{2}:\d{2}$/.test(value)) return clockText(value);
    return /^\d{4}-/.test(value) ? dayText(value) : value;
  };
  const labelled = options.map((value): Answer => [value, label(value)]);
  switch (q.code) {
    // Names both things with their hours; the second hour is read from the other item's intent,
    // not from the question.
    case 'chronology': {
      const other = titled(q.other);
      const values = { thing, time, other: other.title, otherTime: clockText(other.at) };
      return { ask: t('v2.clarify.chronology', values), answers: labelled };
    }
    // The only button puts the hour off. An hour itself is entered in the field that
    // `questionHTML` adds for this code.
    case 'missingTime':
      return {
        ask: day
          ? t('v2.clarify.missingTime', { thing, day: dayText(day) })
          : t('v2.clarify.missingTimeAny', { thing }),
        answers: [['later', t('v2.clarify.later')]],
      };
    // The two answers are fixed, so options sent with the question aren't shown here.
    case 'sameSlot':
      return {
        ask: t('v2.clarify.sameSlot', { thing, count: q.count ?? 0, time }),
        answers: [
          ['sequential', t('v2.clarify.oneAfter')],
          ['together', t('v2.clarify.together')],
        ],
      };
    case 'pastTime':
      return {
        ask: t('v2.clarify.pastTime', { thing, time }),
        answers: [
          ['tomorrow', t('common.tomorrow')],
          ['keep', t('v2.clarify.keepToday')],
        ],
      };
    case 'countMismatch': {
      // Turned into text because both numbers serve as value and as label.
      const [n, got] = [String(q.provided), String(q.got)];
      return {
        ask: t('v2.clarify.countMismatch', { thing, n, got }),
        answers: [
          [n, n],
          [got, got],
        ],
      };
    }
    case 'unresolvedReference':
      return {
        ask: t('v2.clarify.reference', { thing }),
        answers: [['keep', t('v2.clarify.addAsWritten')]],
      };
    case 'targetAmbiguous': {
      // Built from the raw options, since `labelled` has only the ids and would show those instead
      // of names.
      const choices = (q.options ?? []).map(
        (option): Answer => (typeof option === 'string' ? [option, option] : [option.id, option.name]),
      );
      // Only a move can be declined as a whole here; for other work the skip button takes that
      // place.
      if (q.move) choices.push(['__none', t('v2.clarify.noneOfThese')]);
      return { ask: t('v2.clarify.which'), answers: choices };
    }
    case 'soundsLike':
      return {
        ask: t('v2.clarify.soundsLike', { thing, time }),
        answers: [
          [String(q.provided), yes],
          ['__noTime', t('v2.clarify.noTime')],
        ],
      };
    case 'moveConfirm': {
      const values = { name: q.name ?? '', from: q.from ?? '', to: q.to ?? '' };
      // `keep` says which half of the date stays, and the wording follows it. Without it, the
      // plain question about the move is asked.
      const key = q.keep === 'time' ? 'moveConfirmKeep' : q.keep === 'day' ? 'moveConfirmDay' : 'moveConfirm';
      return {
        ask: t(`v2.clarify.${key}`, values),
        answers: [
          ['yes', yes],
          ['no', t('v2.buddy.no')],
        ],
      };
    }
    case 'weekdayClash': {
      // The weekday is taken from the day that was said, while the date shown is the one provided.
      // If the former isn't a valid day, the weekday stays empty.
      const weekday = validDay(q.said) ? weekdayName(weekdayOf(q.said), 'long') : '';
      return {
        ask: t('v2.clarify.weekdayClash', { thing, date: dayText(q.provided), weekday }),
        answers: labelled,
      };
    }
    case 'dayOrWord':
      return {
        ask: t('v2.clarify.dayOrWord', { word: q.word ?? '' }),
        answers: labelled,
      };
    // Any other code asks when, with whatever options came along. Without options, only the skip
    // button can remain.
    default:
      return { ask: t('v2.clarify.when', { thing }), answers: labelled };
  }
}

/**
 * Submits under its own action, `answerTime`, apart from the buttons, which go through
 * `answerMessage`.
 */
const timeField = (): Markup =>
  html`<form class="acts" ${on('submit', 'answerTime')}><input class="input input--time" type="time" id="planTime" aria-label="${esc(t('v2.clarify.timeLabel'))}"><button type="submit" class="btn btn--secondary">${esc(t('v2.clarify.set'))}</button></form>`;

function questionHTML(q: Question): Markup {
  const { ask, answers } = wordsFor(q);
  // A refused move changes nothing by itself, so there is nothing to add as written.
  const skips = q.code !== 'moveConfirm' && !q.move;
  // Titles and labels can hold what somebody typed, so each is escaped before it goes into the
  // markup.
  return html`<p>${esc(ask)}</p>${q.code === 'missingTime' && timeField()}<div class="acts">${answers.map(
    ([value, label]) =>
      html`<button type="button" class="btn btn--secondary" ${press('answerMessage', value)}>${esc(label)}</button>`,
  )}${skips && html`<button type="button" class="btn btn--tertiary" ${press('skipQuestions')}>${esc(t('v2.clarify.skip'))}</button>`}</div>`;
}

/** False when there is nowhere to ask, or nothing left to ask about. */
export function askNext(question: Question): boolean {
  // Both checks come before any change, so a false return leaves the pending question as it was.
  // Then the words of all unfinished items go to `holdBack`, stripped of separators at their ends
  // and joined by commas: ", call the bank;" becomes "call the bank". A full stop at the end
  // stays.
  const line = replyLine();
  if (!line || !pending?.msg.items.some((item) => item.ref === question.ref)) return false;
  pending.question = question;
  const { msg, done } = pending;
  const left = msg.items.filter((item) => !done.has(item.ref)).map((item) => item.evidence.text);
  holdBack(left.map((text) => text.replace(/^[\s,;.]+|[\s,;]+$/g, '')).join(', '));
  document.getElementById('tellPrio')?.remove();
  line.className = 'notice';
  paint(line, questionHTML(question));
  return true;
}
