// Adding from anywhere: the capture key, mail-in, the iPhone shortcut.
import { counted } from '../../counted.ts';

/**
 * These texts quote one another, so changing one label can leave a step pointing at a button that
 * no longer exists. iphone1 quotes make and copy, iphone2Build quotes buildTitle, iphone2Link
 * quotes addShortcut, and keyNote quotes remake. The shortcut's name in build1 comes back in
 * iphone4, and "the Text from step 3" in build5 is the action from build3, so the build steps must
 * keep their numbers. The keys here are not in reading order: build7 stands before build4. api1
 * and build5 describe the same header, the word Bearer, a space and the key, and the text field in
 * build6 is the one api2 mentions.
 */
export default {
  added: counted('One thing has come in.', '{count} things have come in.'),
  api1: 'In your assistant, add an MCP server with the address {url}. Give it a header named Authorization, with the word Bearer, a space and your key.',
  api2: 'A script sends a POST to {url} with the same header. Its JSON has either a text in plain words, or tasks: each with a name and, as you like, due (2026-10-14), at (09:30) and minutes.',
  build1: 'In the Shortcuts app, make a new shortcut and name it "Add to Tolvek".',
  build2:
    'In its details, turn on Show in Share Sheet. Let it receive text and URLs, and Ask for Text if there is no input.',
  build3: 'Add the action Text and paste your capture key into it.',
  build7: 'Add the action Show Notification with the words "Added to Tolvek".',
  buildNames: 'These are the English names of the actions. In another language they are called differently.',
  iphone4:
    'Tap Share in any app and choose Add to Tolvek. Or say "Hey Siri, Add to Tolvek", and then what there is to do.',
  addShortcut: 'Add the Tolvek shortcut',
  api3: 'What arrives is planned the next time Tolvek is open, the way a forwarded email is.',
  apiBody:
    'An AI assistant or a script can add tasks with the same key. It can only add: it cannot see, change or delete anything in your plan.',
  apiTitle: 'Assistants and scripts (MCP and API)',
  build4: 'Add the action Get Contents of URL. Set the address to {url} and Method to POST.',
  build5:
    'Under Headers, add one named Authorization. For its value, type Bearer and a space, then choose the Text from step 3.',
  build6: 'Under Request Body, choose JSON, add a field named text, and set it to Shortcut Input.',
  buildTitle: 'Build it yourself',
  copied: 'Copied.',
  copy: 'Copy the key',
  emailCopy: 'Copy the address',
  emailMake: 'Make my address',
  emailNote2:
    'Send or forward an email to your Tolvek address and Tolvek reads it, with the dates and deadlines in it, and adds what it finds. A meeting invitation goes straight into your week. Anyone who has the address can add to your tasks, so make a new one if it gets out.',
  emailRemake: 'Make a new address',
  emailRemove: 'Remove the address',
  emailTitle: 'Email to Tolvek',
  iphone1: 'Tap Make a capture key, then tap Copy the key.',
  iphone2Build: 'Build the shortcut once, with the steps under Build it yourself.',
  iphone2Link: 'Tap Add the Tolvek shortcut. The Shortcuts app opens. Tap Add Shortcut.',
  iphone3: 'When Shortcuts asks for your capture key, paste it and tap Done.',
  keyNote:
    'Keep the key to yourself. Anyone who has it can add tasks to your account, nothing more. If it gets out, tap Make a new key and the old one stops working at once.',
  madeOn: 'Key made {date}. It can only add a line to your tasks.',
  make: 'Make a capture key',
  needsAccount: 'A capture key needs an account, because the line waits on the server until Tolvek is open.',
  remake: 'Make a new key',
  remove: 'Remove the key',
  shownOnce:
    'This is the only time the key is shown. Copy it into your Shortcut now; making a new one stops this one working.',
  title: 'Add from anywhere',
  ways: 'On a computer, press N anywhere in Tolvek. On Android, tap Share in any app and choose Tolvek. On an iPhone, set up the shortcut below once.',
  whatIs:
    'A capture key is a private code that lets the Tolvek shortcut add tasks to your account. It can only add tasks. It cannot read your plan or change anything.',
} as const;
