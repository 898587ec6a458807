// The desktop program on a Mac.
export default {
  alarm: 'An alarm rings in a window of its own while Tolvek runs on this Mac, also with no window open.',
  pieceB:
    'Everything works here in the browser. Tolvek for Mac adds what a browser cannot do: during a session it closes the apps and games you choose and the tab of any blocked site, and your reminders and alarms arrive with no browser open. Same account, nothing to move across.',
  pieceFine: 'Open the file and drag Tolvek into Applications.',
  setupT: 'Get Tolvek for Mac',
  loginBtn: 'Start Tolvek with your Mac',
  loginOn: 'Tolvek starts with your Mac.',
  loginT: 'Start with your Mac',
  appsNone: 'No app is chosen yet.',
  appsT: 'Apps and games to block',
  blockNote:
    'While a session runs, Tolvek closes the apps and games you chose, and the tab of a blocked site. Your Mac asks once for each browser whether it may.',
  btn: 'Download for Mac',
  recommend:
    'It closes the apps, games and sites you choose while a session runs, and your reminders arrive with no browser open.',
  sitesNote: 'Tolvek holds these shut itself, in every browser that your Mac lets it close tabs in.',
  strip: 'Sessions run here. Tolvek for Mac holds your apps and sites shut too.',
  updateBody: 'A newer version of Tolvek for Mac is ready.',
  updateBodyRequired: 'This version of Tolvek for Mac no longer works. The newer one takes its place.',
  updateFine: 'Open the file and drag Tolvek into Applications. It takes the old one’s place.',
} as const;
