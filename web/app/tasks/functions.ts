// What the tasks room offers by name.
export {
  addSheetKey,
  closeSheet,
  commitTask,
  openSheet,
  quickKey,
  radioKey,
  setDraft,
  setDraftBucket,
  setDraftSoft,
  setEstHours,
  setEstMode,
  setPrio,
  setTotal,
} from './add-sheet.ts';
export {
  addBook,
  delBook,
  openBooks,
  pauseBook,
  readNow,
  resumeBook,
  setBookPace,
} from './books-sheet.ts';
export { easeTask, setBucket, setTaskPriority } from './buckets.ts';
export { grow } from './grow.ts';
export { importCommit, importPick, openImportTasks } from './import-sheet.ts';
export {
  laterPushPick,
  laterToNow,
  setAiRemindDays,
  setRemindIn,
} from './later.ts';
export { laterStep } from './later-card.ts';
export { laterPick, laterSave } from './later-sheet.ts';
export { openTaskLink } from './links.ts';
export { removeListItem, toggleListFold, toggleListItem } from './lists.ts';
export { copyMeetLink, setTaskLink, shareMeetLink } from './meet.ts';
export { clearMyOrder, openOrderSheet, orderDragStart, orderKey, orderSheetRepaint } from './order.ts';
export { askPages, savePages } from './pages-sheet.ts';
export { closeStuck, dropStuck, moveIt, shrinkStuck, splitStuck } from './put-off.ts';
export { rebalanceIfNeeded } from './rebalance.ts';
export { delTask } from './remove.ts';
export { renderTasks, tasksToggleGroup, toggleHistory } from './screen.ts';
export { takeShared } from './share-in.ts';
export { stepRemove, stepsTurnOff, stepsTurnOn, stepToggle } from './steps.ts';
export { stepAdd } from './steps-add.ts';
export { stepsSuggest } from './steps-suggest.ts';
export {
  openTaskActions,
  repaintTaskSheet,
  setDeadlineSoft,
  setTaskDeadline,
  setTaskWhole,
  tactEase,
  tactMove,
  tactOwn,
  tactRemove,
  tactRename,
  tactWhen,
  taskTap,
} from './task-sheet.ts';
export { paintTellPriorities } from './told-priorities.ts';
export { runUndo } from './undo.ts';
