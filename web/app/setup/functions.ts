// What the setup room offers by name.
export { openSetupChoice, runRecommended } from './choice.ts';
export { setSetupNum, setSetupTime, showSetupNum } from './control.ts';
export {
  acctBack,
  acctName,
  acctNext,
  finishAcct,
  followFirstRun,
  maybeOnboard,
  obqToggle,
  openAcct,
  paintAcct,
} from './first-run.ts';
export { endSetup, sumPick, sumToggle } from './summary.ts';
export { finishManualSetup, msAction, msBack, msNext, paintSetup, startManualSetup } from './walk.ts';
