// The widget on a phone's home screen and on a computer's desktop.
export default {
  add: 'Add the widget',
  asked: 'Your home screen asks where it should go.',
  byHand: 'It also works by hand:',
  cannotAsk: 'Your home screen can’t be asked. The steps below do the same.',
  getApp: 'The Android app brings a widget that shows what is next.',
  phoneNote: 'What is next, on your home screen, without opening Tolvek.',
  step1: 'Hold an empty place on your home screen.',
  step2: 'Choose Widgets.',
  step3: 'Find Tolvek in the list.',
  step4: 'Hold its widget and drag it to where you want it.',
  title: 'Widget',
  trayLinux: 'The menu of the icon in your panel has the same choice.',
  trayMac: 'The icon in your menu bar has the same choice.',
  trayWin: 'The menu of the icon in the taskbar has the same choice.',
} as const;
