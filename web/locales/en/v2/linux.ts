// The desktop program on Linux.
export default {
  pieceB:
    'Everything works here in the browser. Tolvek for Linux adds what a browser cannot do: during a session it closes the programs and games you choose and the tab of any blocked site in every browser, and your reminders and alarms arrive with no browser open. Same account, nothing to move across.',
  pieceFine: 'One file. Allow it to run, and open it.',
  setupT: 'Get Tolvek for Linux',
  loginBtn: 'Start Tolvek with your computer',
  loginOn: 'Tolvek starts with your computer.',
  loginT: 'Start with your computer',
  blockNote:
    'While a session runs, Tolvek closes the programs and games you chose, and the tab of a blocked site in any browser.',
  btn: 'Download for Linux',
  noBlock:
    'Tolvek can’t see the windows of this desktop, so nothing is held shut here. In an X11 session it can.',
  notHeld: 'On this computer these stay open: {sites}.',
  recommend:
    'It runs on any distribution. It closes the programs, games and sites you choose while a session runs, and your reminders arrive with no browser open.',
  sitesNote:
    'Tolvek holds whole sites shut itself, in every browser on this computer. Under Linux it can’t see which part of a site is open.',
  strip: 'Sessions run here. Tolvek for Linux holds your programs and sites shut too.',
  updateBody: 'A newer version of Tolvek for Linux is ready.',
  updateBodyRequired: 'This version of Tolvek for Linux no longer works. The newer one takes its place.',
  updateFine: 'Close Tolvek, put the new file where the old one was, and open it.',
} as const;
