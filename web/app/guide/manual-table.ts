// Every entry of the guide: its question, its answer and, for some, a worked example. What isn't there isn't explained.
import { board } from '../base/board.ts';
import type { HtmlKey, TextKey } from '../base/words.ts';
import { modelThere } from '../core/ai.ts';
import { chatOn } from '../core/flags.ts';
import { blocks } from './there.ts';

/**
 * A question or an answer may be a plain text or one with markup, so both are read through
 * marked() in manual.ts, whichever kind they are. The lines of an example are narrower, TextKey
 * alone: showManDemo puts them in with textContent, where a tag would be shown as letters. A key
 * of the markup kind can therefore stand in the first two places, but not in an example.
 */
export type AnyKey = TextKey | HtmlKey;

/**
 * The conditions are functions, not values, because the table is built once on import while
 * entryHTML asks each time it draws a row. A flag set after this module has loaded still counts
 * the next time the guide is drawn. The comparison with true makes an unset global a plain false,
 * so where nothing defines it the widget entry stays away.
 */
const apk = () => globalThis.TOLVEK_APK === true;
/**
 * Stands on its own and is not among the flags of apps(): with only TOLVEK_EXTENSION set, the
 * entry focusModeAndThe is shown and tolvekOnYourDevices is left out. The flag has to be exactly
 * true, since a string such as 'true' or the number 1 gives false.
 */
const extension = () => globalThis.TOLVEK_EXTENSION === true;
/**
 * One flag that is true is enough, whichever of the four it is. includes compares without
 * converting, so undefined or 1 doesn't count. With TOLVEK_EXE true and the rest unset, the list
 * is undefined, true, undefined, undefined, and the result is true; with none set it is false and
 * the entry is left out. The first flag is also the one apk() reads, so wherever the widget is
 * explained this entry is there too. Another kind of app brings the entry out only once its flag
 * is in this list.
 */
const apps = () =>
  [globalThis.TOLVEK_APK, globalThis.TOLVEK_EXE, globalThis.TOLVEK_DMG, globalThis.TOLVEK_LINUX].includes(
    true,
  );
/**
 * The same function under a shorter name, for the last column of the table. It is handed over
 * without being called: modelThere() with its brackets would fix the answer at the moment of
 * import, and the table needs something it can still ask when the row is drawn.
 */
const model = modelThere;
/**
 * Asks whether anything has been put on the board under this name, and doesn't call it. Boolean
 * turns what it finds into the true or false that Entry requires. Because the board is read at
 * each call, whatever fills the place may load after this module. Two entries hang on it,
 * icloudConnect and aConnectedCalendar; calendarFile, calendarLink and icloudCalendar have no
 * condition and are shown either way.
 */
const calendars = () => Boolean(board.loadCalendars);
/**
 * The same test for another place on the board. Only its presence counts: errandsAndWhereYouAre is
 * shown once something is there, whether or not it has ever been run.
 */
const places = () => Boolean(board.startWhereabouts);

/**
 * The parts are known by position alone. manual.ts takes them apart in this order and reads the
 * example as the fourth, and the test counts on the same places, so a new part belongs at the end.
 * A row with a condition but no example needs [] in between, as blockingOnAComputer has; an empty
 * example gives no button, just like an absent one. The id isn't drawn, but the test wants it
 * unique. It also fixes the number of rows and of examples, so adding a row means changing those
 * numbers too, and an answer needs a second sentence.
 */
export type Entry = readonly [
  id: string,
  question: AnyKey,
  answer: AnyKey,
  example?: readonly TextKey[],
  there?: () => boolean,
];

// biome-ignore format: a table is read by its rows
export const MANUAL: readonly Entry[] = [
  ['withNoConnection', 'guide.qa.withNoConnection.q', 'guide.qa.withNoConnection.a', ['guide.demo.withNoConnection.s1', 'guide.demo.withNoConnection.s2', 'guide.demo.withNoConnection.s3']],
  ['theHomeScreenWidget', 'guide.qa.theHomeScreenWidget.q', 'v2.guide.widgetA', [], apk],
  ['changingYourUsernamePassword', 'guide.qa.changingYourUsernamePassword.q', 'guide.qa.changingYourUsernamePassword.a'],
  ['blockingOnAComputer', 'guide.qa.blockingOnAComputer.q', 'guide.qa.blockingOnAComputer.a', [], blocks],
  ['whereYouLive', 'guide.qa.whereYouLive.q', 'guide.qa.whereYouLive.a'],
  ['movingSomethingYouCannot', 'guide.qa.movingSomethingYouCannot.q', 'guide.qa.movingSomethingYouCannot.a'],
  ['settingAGoal', 'guide.qa.settingAGoal.q', 'guide.qa.settingAGoal.a'],
  ['addingYourTimetableAnd', 'guide.qa.addingYourTimetableAnd.q', 'guide.qa.addingYourTimetableAnd.a'],
  ['theOneThingTo', 'guide.qa.theOneThingTo.q', 'guide.qa.theOneThingTo.a', ['guide.demo.theOneThingTo.s1', 'guide.demo.theOneThingTo.s2', 'guide.demo.theOneThingTo.s3']],
  ['talkingInsteadOfTyping', 'guide.qa.talkingInsteadOfTyping.q', 'v2.guide.talkingA'],
  ['startingPointsInsteadOf', 'guide.qa.startingPointsInsteadOf.q', 'guide.qa.startingPointsInsteadOf.a'],
  ['beingLeftAloneWhen', 'guide.qa.beingLeftAloneWhen.q', 'guide.qa.beingLeftAloneWhen.a'],
  ['seasons', 'guide.qa.seasons.q', 'guide.qa.seasons.a'],
  ['theAppChangingWith', 'guide.qa.theAppChangingWith.q', 'guide.qa.theAppChangingWith.a'],
  ['whenWorkCanHappen', 'guide.qa.whenWorkCanHappen.q', 'guide.qa.whenWorkCanHappen.a'],
  ['sayingWhenYouGot', 'guide.qa.sayingWhenYouGot.q', 'guide.qa.sayingWhenYouGot.a'],
  ['howMuchADay', 'guide.qa.howMuchADay.q', 'guide.qa.howMuchADay.a'],
  ['todaySLoadAnd', 'guide.qa.todaySLoadAnd.q', 'guide.qa.todaySLoadAnd.a'],
  ['thingsThatAreHard', 'guide.qa.thingsThatAreHard.q', 'guide.qa.thingsThatAreHard.a'],
  ['theEveningQuestion', 'guide.qa.theEveningQuestion.q', 'guide.qa.theEveningQuestion.a'],
  ['yourWeekWithoutAsking', 'guide.qa.yourWeekWithoutAsking.q', 'guide.qa.yourWeekWithoutAsking.a'],
  ['yourWeekAndWhy', 'guide.qa.yourWeekAndWhy.q', 'guide.qa.yourWeekAndWhy.a'],
  ['theSemester', 'guide.qa.theSemester.q', 'guide.qa.theSemester.a'],
  ['beingAskedWhetherYou', 'guide.qa.beingAskedWhetherYou.q', 'guide.qa.beingAskedWhetherYou.a'],
  ['goalsNameTheOutcome', 'guide.qa.goalsNameTheOutcome.q', 'guide.qa.goalsNameTheOutcome.a', ['guide.demo.goalsNameTheOutcome.s1', 'guide.demo.goalsNameTheOutcome.s2', 'guide.demo.goalsNameTheOutcome.s3']],
  ['tellTolvekInsteadOf', 'guide.qa.tellTolvekInsteadOf.q', 'guide.qa.tellTolvekInsteadOf.a'],
  ['timeSensitiveErrandsAnd', 'guide.qa.timeSensitiveErrandsAnd.q', 'guide.qa.timeSensitiveErrandsAnd.a'],
  ['turningTheAiOn', 'guide.qa.turningTheAiOn.q', 'guide.qa.turningTheAiOn.a', [], model],
  ['mealsAndRoutinesWith', 'v2.guide.routinesQ', 'v2.guide.routinesA', ['v2.guide.routinesS1', 'guide.demo.mealsAndRoutinesWith.s2', 'guide.demo.mealsAndRoutinesWith.s3']],
  ['nowHowTheNext', 'guide.qa.nowHowTheNext.q', 'guide.qa.nowHowTheNext.a'],
  ['startingASession', 'guide.qa.startingASession.q', 'guide.qa.startingASession.a'],
  ['whyDoesItJump', 'guide.qa.whyDoesItJump.q', 'guide.qa.whyDoesItJump.a'],
  ['oneSessionEveryDevice', 'guide.qa.oneSessionEveryDevice.q', 'guide.qa.oneSessionEveryDevice.a'],
  ['whyStoppingTakesA', 'guide.qa.whyStoppingTakesA.q', 'guide.qa.whyStoppingTakesA.a'],
  ['pauseAndTheQuestion', 'guide.qa.pauseAndTheQuestion.q', 'guide.qa.pauseAndTheQuestion.a'],
  ['ifYouLeaveMid', 'guide.qa.ifYouLeaveMid.q', 'guide.qa.ifYouLeaveMid.a'],
  ['notNowMoveIt', 'guide.qa.notNowMoveIt.q', 'guide.qa.notNowMoveIt.a', ['guide.demo.notNowMoveIt.s1', 'guide.demo.notNowMoveIt.s2', 'guide.demo.notNowMoveIt.s3']],
  ['longDaysHourBlocks', 'guide.qa.longDaysHourBlocks.q', 'guide.qa.longDaysHourBlocks.a'],
  ['runningOverAndWhat', 'guide.qa.runningOverAndWhat.q', 'guide.qa.runningOverAndWhat.a', ['guide.demo.runningOverAndWhat.s1', 'guide.demo.runningOverAndWhat.s2', 'guide.demo.runningOverAndWhat.s3']],
  ['pauseFinishAndStopping', 'guide.qa.pauseFinishAndStopping.q', 'guide.qa.pauseFinishAndStopping.a'],
  ['focusModeTheFloating', 'guide.qa.focusModeTheFloating.q', 'guide.qa.focusModeTheFloating.a'],
  ['ifYouForgetYour', 'guide.qa.ifYouForgetYour.q', 'guide.qa.ifYouForgetYour.a'],
  ['notifications', 'guide.qa.notifications.q', 'guide.qa.notifications.a'],
  ['whenSomethingKeepsSliding', 'guide.qa.whenSomethingKeepsSliding.q', 'guide.qa.whenSomethingKeepsSliding.a'],
  ['veryLongDays', 'guide.qa.veryLongDays.q', 'guide.qa.veryLongDays.a'],
  ['yourAccountAndOther', 'guide.qa.yourAccountAndOther.q', 'guide.qa.yourAccountAndOther.a'],
  ['pausingAndStoppingNever', 'guide.qa.pausingAndStoppingNever.q', 'guide.qa.pausingAndStoppingNever.a', ['guide.demo.pausingAndStoppingNever.s1', 'guide.demo.pausingAndStoppingNever.s2', 'guide.demo.pausingAndStoppingNever.s3']],
  ['tasksTab', 'guide.qa.tasksTab.q', 'guide.qa.tasksTab.a'],
  ['storyYourRoomAnd', 'guide.qa.storyYourRoomAnd.q', 'guide.qa.storyYourRoomAnd.a'],
  ['insightsWhereThisIs', 'guide.qa.insightsWhereThisIs.q', 'guide.qa.insightsWhereThisIs.a'],
  ['coinsAndTheShop', 'guide.qa.coinsAndTheShop.q', 'guide.qa.coinsAndTheShop.a'],
  ['focusModeAndThe', 'guide.qa.focusModeAndThe.q', 'guide.qa.focusModeAndThe.a', [], extension],
  ['focusWithAFriend', 'guide.qa.focusWithAFriend.q', 'guide.qa.focusWithAFriend.a'],
  ['yourDataBackupsAnd', 'guide.qa.yourDataBackupsAnd.q', 'guide.qa.yourDataBackupsAnd.a'],
  ['installItProperlyAnd', 'guide.qa.installItProperlyAnd.q', 'guide.qa.installItProperlyAnd.a'],
  ['addFromAnywhere', 'v2.guide.anywhereQ', 'v2.guide.anywhereA', ['v2.guide.anywhereS1', 'v2.guide.anywhereS2', 'v2.guide.anywhereS3']],
  ['captureKeyShortcut', 'v2.guide.captureKeyQ', 'v2.guide.captureKeyA2', ['v2.guide.captureKeyS1b', 'v2.guide.captureKeyS2', 'v2.guide.captureKeyS3', 'v2.guide.captureKeyS4']],
  ['openWithAKey', 'v2.guide.openKeyQ', 'v2.guide.openKeyA', ['v2.guide.openKeyS1', 'v2.guide.openKeyS2', 'v2.guide.openKeyS3']],
  ['calendarFile', 'v2.guide.calFileQ', 'v2.guide.calFileA', ['v2.guide.calFileS1b', 'v2.guide.calFileS2', 'v2.guide.calFileS3']],
  ['calendarLink', 'v2.guide.calLinkQ', 'v2.guide.calLinkA', ['v2.guide.calLinkS1', 'v2.guide.calLinkS2c', 'v2.guide.calLinkS3']],
  ['icloudCalendar', 'v2.guide.icloudQ', 'v2.guide.icloudA', ['v2.guide.icloudS1', 'v2.guide.icloudS2', 'v2.guide.icloudS3', 'v2.guide.icloudS4c']],
  ['icloudConnect', 'v2.guide.icloudConnectQ', 'v2.guide.icloudConnectA', ['v2.guide.icloudConnectS1', 'v2.guide.icloudConnectS2', 'v2.guide.icloudConnectS3', 'v2.guide.icloudConnectS4', 'v2.guide.icloudConnectS5b'], calendars],
  ['emailToTolvek', 'v2.guide.emailQ', 'v2.guide.emailA3', ['v2.guide.emailS1b', 'v2.guide.emailS2', 'v2.guide.emailS3b']],
  ['chatWithTolvekAnd', 'v2.guide.chatQ', 'v2.guide.chatA', ['v2.guide.chatS1', 'v2.guide.chatS2', 'v2.guide.chatS3'], chatOn],
  ['linkingWithSomebody', 'v2.guide.linkUpQ', 'v2.guide.linkUpA', ['v2.guide.linkUpS1', 'v2.guide.linkUpS2', 'v2.guide.linkUpS3']],
  ['reportingAndBlocking', 'v2.guide.reportBlockQ', 'v2.guide.reportBlockA', ['v2.guide.reportBlockS1', 'v2.guide.reportBlockS2', 'v2.guide.reportBlockS3']],
  ['yourReadingList', 'v2.guide.booksQ', 'v2.guide.booksA', ['v2.guide.booksS1', 'v2.guide.booksS2', 'v2.guide.booksS3']],
  ['yourReadingPace', 'v2.guide.paceQ', 'v2.guide.paceA', ['v2.guide.paceS1', 'v2.guide.paceS2', 'v2.guide.paceS3']],
  ['comingBackToRevise', 'v2.guide.revisionQ', 'v2.guide.revisionA', ['v2.guide.revisionS1', 'v2.guide.revisionS2', 'v2.guide.revisionS3']],
  ['theDayAtTimes', 'v2.guide.placedDayQ', 'v2.guide.placedDayA', ['v2.guide.placedDayS1', 'v2.guide.placedDayS2', 'v2.guide.placedDayS3']],
  ['aConnectedCalendar', 'v2.guide.connectedCalQ', 'v2.guide.connectedCalA2', ['v2.guide.connectedCalS1c', 'v2.guide.connectedCalS2', 'v2.guide.connectedCalS3b'], calendars],
  ['extraProtection', 'v2.guide.protectionQ', 'v2.guide.protectionA2', ['v2.guide.protectionS1', 'v2.guide.protectionS2', 'v2.guide.protectionS3']],
  ['planningAndWellbeing', 'v2.guide.wbQ', 'v2.guide.wbA2', ['v2.guide.wbS1', 'v2.guide.wbS2b', 'v2.guide.wbS3b']],
  ['whenTodayHoldsTooMuch', 'v2.guide.overQ', 'v2.guide.overA', ['v2.guide.overS1', 'v2.guide.overS2', 'v2.guide.overS3']],
  ['startingWithFive', 'v2.guide.fiveQ', 'v2.guide.fiveA', ['v2.guide.fiveS1', 'v2.guide.fiveS2', 'v2.guide.fiveS3']],
  ['continuingLater', 'v2.guide.laterQ', 'v2.guide.laterA'],
  ['minimisingASession', 'v2.guide.miniQ', 'v2.guide.miniA', ['v2.guide.miniS1', 'v2.guide.miniS2', 'v2.guide.miniS3']],
  ['yourLayout', 'v2.guide.layoutQ', 'v2.guide.layoutA', ['v2.guide.layoutS1', 'v2.guide.layoutS2', 'v2.guide.layoutS3']],
  ['theLookAndRewards', 'v2.guide.lookQ', 'v2.guide.lookA', ['v2.guide.lookS1', 'v2.guide.lookS2', 'v2.guide.lookS3']],
  ['importingTasks', 'v2.guide.impQ', 'v2.guide.impA2', ['v2.guide.impS1', 'v2.guide.impS2b', 'v2.guide.impS3']],
  ['errandsAndWhereYouAre', 'v2.guide.errandQ', 'v2.guide.errandA', ['v2.guide.errandS1', 'v2.guide.errandS2', 'v2.guide.errandS3'], places],
  ['remindersAndAlarms', 'v2.guide.remindQ', 'v2.guide.remindA', ['v2.guide.remindS1', 'v2.guide.remindS2', 'v2.guide.remindS3']],
  ['tolvekOnYourDevices', 'v2.guide.appsQ', 'v2.guide.appsA', ['v2.guide.appsS1', 'v2.guide.appsS2', 'v2.guide.appsS3'], apps],
  ['keepingATimeZone', 'v2.guide.zoneQ', 'v2.guide.zoneA'],
  ['markingAClassDone', 'v2.guide.fixdoneQ', 'v2.guide.fixdoneA'],
];
