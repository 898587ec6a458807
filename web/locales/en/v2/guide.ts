// The guide's later topics: per topic a question (key ending in Q: anywhereQ), an answer (ending in A) and steps.
export default {
  screens: 'Each screen',
  explain: 'What this screen is for',
  widgetA:
    'The widget shows your next thing on the home screen. It comes with the Android app, and is added like any other widget.',
  talkingA:
    "Tap the microphone in a text box and speak. Some browsers send what you say to their maker to turn it into text. Others can't do it, and typing works the same.",
  routinesQ: 'Meals and routines',
  routinesA:
    'Routines are small things for every day, with a moment or a time. Each new day starts them anew, and a day without them costs nothing.',
  routinesS1: 'Press the plus button and choose a routine.',
  anywhereQ: 'Adding from anywhere',
  anywhereA:
    'A thought can go into Tolvek without opening it. Settings, under Add from anywhere, have the ways for the device in your hand.',
  anywhereS1: 'Open Settings and choose Add from anywhere.',
  anywhereS2: 'Follow the steps for this device.',
  anywhereS3: 'What you send is in your list the next time you look.',
  captureKeyQ: 'A key for new thoughts',
  captureKeyA2:
    'With the capture key, a shortcut or a program of yours can add tasks to your list. It can add and never read. If somebody else has it, make a new one.',
  captureKeyS1b: 'Open Settings and choose Add from anywhere.',
  captureKeyS2: 'Make a capture key.',
  captureKeyS3: 'Copy it into your shortcut.',
  captureKeyS4: 'Run the shortcut and write a line.',
  openKeyQ: 'Opening Tolvek with a key',
  openKeyA:
    'Inside Tolvek, press N to add a task. Once it is installed on a computer, Tolvek can be opened with a key of its own from anywhere.',
  openKeyS1: 'Install Tolvek from your browser.',
  openKeyS2:
    'On Windows, open the Properties of its icon, choose Shortcut key and press N. The key is then Ctrl+Alt+N.',
  openKeyS3:
    'On a Mac, make a shortcut in the Shortcuts app that opens Tolvek, and give it a keyboard shortcut in its details.',
  calFileQ: 'A calendar file',
  calFileA:
    'You can import an .ics file from your university or your work. You choose what comes in before anything does.',
  calFileS1b: 'Save the .ics file on this device.',
  calFileS2: 'Choose it in Tolvek, under Plan.',
  calFileS3: "Untick what you don't need, and import the rest.",
  calLinkQ: 'A calendar link',
  calLinkA: 'Paste a subscription link, and Tolvek checks it once a day. You can have up to five of them.',
  calLinkS1: 'Copy the subscription link of your calendar.',
  calLinkS2c: 'Paste it in Tolvek, beside the calendar file.',
  calLinkS3: 'Its events are in your week and follow when they change.',
  icloudQ: 'A calendar from an iPhone',
  icloudA:
    'A public iCloud calendar can be read by its link. Anybody who has that link can read it, so choose one that may be seen.',
  icloudS1: 'In the Calendar app, tap Calendars.',
  icloudS2: 'Tap the i beside the calendar and turn on Public Calendar.',
  icloudS3: 'Tap Share Link and copy it.',
  icloudS4c: 'Paste it in Tolvek as a calendar link.',
  icloudConnectQ: 'Connecting iCloud',
  icloudConnectA:
    'An iCloud calendar can be connected with a password made for Tolvek alone. You can take that password back at any time, without changing your own.',
  icloudConnectS1: 'Your Apple ID needs two-factor authentication. Most have it already.',
  icloudConnectS2: 'Open your Apple account page and sign in.',
  icloudConnectS3:
    'Open Sign-In and Security, then App-Specific Passwords, and press the plus. Name it Tolvek.',
  icloudConnectS4: 'Apple shows the password as four groups of four letters, joined by hyphens. Copy it.',
  icloudConnectS5b:
    'In Tolvek, open the calendars in Plan, enter your Apple ID and that password, and choose which calendars count.',
  emailQ: 'Sending mail to Tolvek',
  emailA3:
    'Your account can have a mail address of its own, and what you send there becomes a task. Keep it to yourself. You can make a new one at any time.',
  emailS1b: 'Open Settings and choose Add from anywhere.',
  emailS2: 'Copy the address.',
  emailS3b: 'Forward a mail to it.',
  chatQ: 'Chat',
  chatA:
    'Write to people you are linked with, and find the notices from Tolvek there, too. Messages are encrypted on your device.',
  chatS1: 'Link with somebody in Settings, under Reach.',
  chatS2: 'Press the chat button at the top.',
  chatS3: 'Choose their name and write.',
  linkUpQ: 'Linking with somebody',
  linkUpA:
    'Ask somebody by their username in Settings, under Reach. They have to accept. Either of you can end it at any time.',
  linkUpS1: 'Open Settings and choose Reach.',
  linkUpS2: 'Write their username and press Ask.',
  linkUpS3: 'Once they accept, you can plan and work together.',
  reportBlockQ: 'Reporting and blocking',
  reportBlockA:
    "You can block somebody you are linked with, and report them to whoever runs this Tolvek. They can't ask you again until you unblock them.",
  reportBlockS1: 'Open Settings, choose Reach and find their name.',
  reportBlockS2: 'Choose to report and block.',
  reportBlockS3: 'The link between you has ended.',
  booksQ: 'Your reading list',
  booksA:
    'Add a book with its pages, and the reading is laid over your days. With a day to finish by, it is done before that.',
  booksS1: 'Press the plus button and choose Reading list.',
  booksS2: 'Give the book a name and its pages.',
  booksS3: 'Put it into your plan.',
  paceQ: 'Your reading pace',
  paceA:
    'Reading is planned at the pace you have shown. It follows the pages you note after a sitting, or a number that you set yourself.',
  paceS1: 'Read for a while in a session.',
  paceS2: 'Note the page you have reached.',
  paceS3: 'The next sittings fit your pace.',
  revisionQ: 'Coming back to revise',
  revisionA:
    'A finished book or goal can return for revision, 1 to 30 days later. It is one sitting, and it can return again after that.',
  revisionS1: 'Open the reading list.',
  revisionS2: 'Choose after how many days the book comes back.',
  revisionS3: 'On that day its revision is in your plan.',
  placedDayQ: 'The day by the hour',
  placedDayA:
    '"By the hour" shows a day on a clock. Drag your own work to another time, or pull its foot to change its length. The arrow keys do the same.',
  placedDayS1: 'Open Plan and press "By the hour".',
  placedDayS2: 'Drag a piece of work to another time.',
  placedDayS3: 'It stays where you put it.',
  connectedCalQ: 'A connected calendar',
  connectedCalA2:
    'A Google, Microsoft or iCloud calendar can be connected, where this Tolvek has been set up for it. You choose which calendars count and whether names are shown.',
  connectedCalS1c: 'Open the calendars in Plan.',
  connectedCalS2: 'Choose yours and agree.',
  connectedCalS3b: 'Choose which of its calendars count.',
  protectionQ: 'Extra protection',
  protectionA2:
    'It stops updates by email and any record of how you use Tolvek, and it keeps nights quiet. It is on for everybody under 18, and anybody can turn it on.',
  protectionS1: 'Open Settings and choose Privacy.',
  protectionS2: 'Turn on extra protection.',
  protectionS3: 'From 18 on you can turn it off again.',
  wbQ: 'Planning and wellbeing',
  wbA2: 'You choose how much Tolvek looks after you: not at all, in balance, or first of all. It asks for your agreement before it keeps anything about your health.',
  wbS1: 'Open Settings and choose "Planning and wellbeing".',
  wbS2b: 'Choose how much you would like.',
  wbS3b: 'Now asks about meals and says when bedtime is near.',
  overQ: 'When today holds too much',
  overA:
    '"Plan the hours left" lays out what can be done in the time there is. You see what it changed, and you can undo it.',
  overS1: 'Open Now on a day that has run away from you.',
  overS2: 'Press "Plan the hours left".',
  overS3: 'Look at what it suggests, and keep it or not.',
  fiveQ: 'Starting with five minutes',
  fiveA:
    '"Just five minutes" begins a session that may end after five. Then you choose: stop with the time counted, or go on.',
  fiveS1: 'Press "Just five minutes" under the next thing.',
  fiveS2: 'Work until they are over.',
  fiveS3: 'Stop, or stay with it.',
  laterQ: 'Continuing later',
  laterA:
    'Continue later ends a session and puts the rest of the work back into your plan. What you did is counted.',
  miniQ: 'Minimising a session',
  miniA: 'A minimised session goes on in a strip above the tabs. Tap the strip to bring it back.',
  miniS1: 'Start a session and press Minimise.',
  miniS2: 'Look something up in Plan.',
  miniS3: 'Tap the strip to return.',
  layoutQ: 'Your layout',
  layoutA:
    'The parts of each screen can be moved or put away. Settings, under Your layout, have ready-made ones for studying, working, one thing at a time, and calm.',
  layoutS1: 'Open Settings and choose "Your layout".',
  layoutS2: 'Take a ready-made one, or move single parts.',
  layoutS3: 'Press Done.',
  lookQ: 'The look, and rewards out of sight',
  lookA:
    'Light or dark, larger text and less movement are in Settings, under Look. Coins and rewards can be hidden there. They are counted all the same.',
  lookS1: 'Open Settings and choose Look.',
  lookS2: 'Choose Hidden beside Rewards.',
  lookS3: 'Now names the day without lights and coins.',
  impQ: 'Bringing tasks along',
  impA2:
    'Export your list from another tool as a CSV file and choose it in Tolvek. Open tasks come along, each once.',
  impS1: 'Export your list as a CSV file.',
  impS2b: 'Choose that file in Tolvek, under Plan.',
  impS3: 'Look at what was found, and add it.',
  errandQ: 'Errands and where you are',
  errandA:
    'If you allow it, Tolvek uses your position to say when to leave and which errand is near. You can turn that off in Settings, under You.',
  errandS1: 'Open Settings and choose You.',
  errandS2: 'Choose how your location is used.',
  errandS3: 'Write an errand, such as "Buy stamps".',
  remindQ: 'Reminders',
  remindA:
    'How early you hear of something is set in Settings, under Reach. For what must not be missed, keep an alarm as well.',
  remindS1: 'Open Settings and choose Reach.',
  remindS2: 'Turn notifications on.',
  remindS3: 'Choose how early they come.',
  appsQ: 'Apps for your devices',
  appsA:
    'Besides the browser there are apps that can do a little more. Settings, under Devices, offer what there is for this one.',
  appsS1: 'Open Settings and choose Devices.',
  appsS2: 'Download what is offered there.',
  appsS3: 'Sign in with the same account.',
  zoneQ: 'When you travel',
  zoneA:
    'Tolvek keeps the time of your device. What is fixed in your week stays at its own time in its own place, and is shown on the clock where you are.',
  fixdoneQ: 'Marking a class as done',
  fixdoneA:
    'Tap a class or a shift in Plan, and press "I did it". It then stands among what you did today.',
} as const;
