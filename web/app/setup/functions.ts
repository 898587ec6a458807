// What the setup room offers by name.
export { openSetupChoice, runRecommended, skipSetup } from './choice.ts';
export { setSetupNum, setSetupTime, showSetupNum } from './control.ts';
export {
  deskLogin,
  finishSetup,
  openFocusSetup,
  openSetup,
  setupBack,
  setupNext,
  setupSound,
} from './device.ts';
export { explainFirst } from './explain.ts';
export {
  acctBack,
  acctName,
  acctNext,
  finishAcct,
  followFirstRun,
  maybeOnboard,
  obqToggle,
  openAcct,
  resumeFirstRun,
} from './first-run.ts';
export {
  openSetupLater,
  setupLaterDone,
  setupLaterHide,
  setupLaterHTML,
  setupLaterOpen,
  setupLaterRepaint,
  setupLaterSettingsHTML,
} from './later.ts';
export { obqBack, obqNext, obqSkipAll, openObq } from './obq.ts';
export { ob2Add, ob2Back, ob2Hours, ob2Next, ob2Remove, ob2Skip } from './second.ts';
export { hadFirstRun } from './stage.ts';
export { endSetup, sumAddSite, sumDropSite, sumPick, sumToggle } from './summary.ts';
export {
  finishManualSetup,
  msAction,
  msAddSite,
  msBack,
  msDropSite,
  msNext,
  msPick,
  paintSetup,
  startManualSetup,
} from './walk.ts';
