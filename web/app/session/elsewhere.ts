// The session was ended on another device of the person. Where this one couldn't hear of it and was worked on, what was
// worked counts, once.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { persistSess, sess } from '../core/running.ts';
import { clockAhead } from '../core/sync/server-clock.ts';
import { isSharedVoyage } from '../core/task.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { bookedAs, MAX_SESSION_MIN } from '../progress/book.ts';
import { awakeMin, saidLength, workedSince } from './awake.ts';
import { letGo } from './close.ts';
import { askWorkedOn } from './how-long.ts';
import { sessTitle } from './naming.ts';
import { standDown } from './stand.ts';
import { addOn, askWentOn, noteWentOn, WORTH_ASKING_MIN } from './went-on.ts';

function over(): void {
  letGo(() => {
    toast(t('v2.session.endedElsewhere'));
    render();
  });
}

/** No device has recorded it: what was worked here is all there is. */
function unrecorded(): void {
  const minutes = Math.min(MAX_SESSION_MIN, awakeMin());
  if (!sess || minutes < WORTH_ASKING_MIN) {
    over();
    return;
  }
  if (!sess.paused) {
    sess.paused = true;
    sess.pauseStart = Date.now();
    persistSess();
    standDown();
    board.renderSession?.();
  }
  const answered = (said: number) => {
    // The record may have come meanwhile.
    if (bookedElsewhere()) return;
    saidLength(said);
    board.countSitting?.();
  };
  askWorkedOn({ name: sessTitle(), booked: 0, minutes, answered, left: over });
}

/**
 * The one way in which a session ends here that was ended there. A voyage with others ends by their word, and nobody has
 * to say that they worked on meanwhile. Whoever ended their own is asked: this device may have lain about.
 */
export function endedElsewhere(): void {
  const entry = bookedAs(sess?.startTs);
  if (!sess || !entry) {
    unrecorded();
    return;
  }
  const more = workedSince(entry.at - clockAhead(entry.off ?? 0));
  const mins = Math.min(MAX_SESSION_MIN, entry.mins + more);
  if (mins > entry.mins && isSharedVoyage(sess.taskId)) {
    standDown(true);
    letGo(addOn(entry, mins));
    return;
  }
  if (more >= WORTH_ASKING_MIN) noteWentOn(sess.startTs, mins, sessTitle());
  over();
  askWentOn();
}

/** Another device recorded it before this one heard that it is over: here it only ends. */
export function bookedElsewhere(): boolean {
  if (!bookedAs(sess?.startTs)) return false;
  endedElsewhere();
  return true;
}
