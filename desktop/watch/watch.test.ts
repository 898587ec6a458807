/*
 * Checks how the three desktop watchers name programs, write a window's line and act on commands,
 * without touching a real desktop. `fakeHost` answers for the platform, the tools and the helper
 * processes, and its `pass` is called where a watcher's later steps are awaited. Linux window
 * messages go over a real socket to a small server that speaks just enough of the X protocol,
 * while the Mac scripts run in a `node:vm` context with a made-up `$`. One test starts a real
 * process and runs only on Linux.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, symlinkSync } from 'node:fs';
import { type AddressInfo, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createContext, runInContext } from 'node:vm';
import { expect, test, vi } from 'vitest';
import { lineCutter } from '../lib/lines.ts';
import { programList } from '../lib/programs.ts';
import type { Watching } from '../lib/watcher.ts';
import { fakeHost } from '../testing.ts';
import { linuxName, nameOf, readActive, readDesktop, readWindow, toLine, watchLinux } from './linux.ts';
import { SCRIPTS as MAC, toLine as macLine, macName, watchMac } from './mac.ts';
import { watchWindows } from './windows.ts';
import { cookieFor } from './x11.ts';

test('lines are whole, also where a piece ends within a letter', () => {
  const lines: string[] = [];
  const cut = lineCutter((line) => lines.push(line));
  const data = new TextEncoder().encode('Über\nzwei\nrest');
  // "Ü" is two bytes in UTF-8, so feeding single bytes splits it. "rest" has no line end and must
  // not come out.
  for (const byte of data) cut(Uint8Array.of(byte));
  expect(lines).toEqual(['Über', 'zwei']);
});

test('what the X server says of a window', () => {
  expect([
    readActive('_NET_ACTIVE_WINDOW: window id # 0x3a00007'),
    readActive('x # 0x0'),
    readActive(''),
  ]).toEqual(['0x3a00007', null, null]);
  const facts = readWindow(
    '_NET_WM_PID = 12\nWM_CLASS = "navigator", "Firefox"\n_NET_WM_NAME = "Say \\"hi\\""\nWM_NAME = "x"',
  );
  expect(facts).toEqual({ pid: 12, inst: 'navigator', cls: 'Firefox', title: 'Say "hi"' });
  // The window's number changes from hexadecimal to decimal: 0x3a00007 is 60817415. The last
  // field, the page's address, stays empty here.
  expect(toLine('0x3a00007', facts, () => 'firefox')).toBe('60817415\t12\tfirefox\tSay "hi"\t');
  // "MainThread" says nothing of the program, so the class "Firefox" gives the name, not the
  // instance "navigator".
  expect(nameOf(facts, () => 'MainThread')).toBe('firefox');
  expect(nameOf({ ...facts, inst: 'xcalc', cls: 'XCalc', pid: 0 })).toBe('xcalc');
  expect(toLine('0x1', readWindow('WM_CLASS:  not found.'))).toBe(null);
  expect(['game.sh', 'Tool.AppImage', 'google-chrome-stable'].map((name) => linuxName(name))).toEqual([
    'game',
    'tool',
    'chrome',
  ]);
});

test.runIf(process.platform === 'linux')('a name that the process table cuts is completed', async () => {
  // Linux keeps only 15 characters of a process's name, here "a-game-with-a-l". The link gives
  // `sleep` a longer one, and with instance and class empty the name can come only from the
  // process.
  const file = join(mkdtempSync(join(tmpdir(), 'tolvek-name-')), 'a-game-with-a-long-name');
  symlinkSync('/bin/sleep', file);
  const game = spawn(file, ['30']);
  await once(game, 'spawn');
  expect(nameOf({ pid: game.pid as number, inst: '', cls: '', title: '' })).toBe('a-game-with-a-long-name');
  game.kill();
});

test('the name that a menu’s entry has when it runs', () => {
  // `more` lands inside the main group, before the action's group. That group's `Exec=other` comes
  // last and must not replace the entry's own.
  const named = (exec: string, more = '') =>
    readDesktop(
      `[Desktop Entry]\nName[de]=X\nName=Tool\nExec=${exec}\n${more}\n[Desktop Action n]\nExec=other`,
    )?.name;
  // `env` with its assignments, quotes and folders fall away. For flatpak, `--command` goes before
  // the last part of the application's id, and `StartupWMClass` before that id. Entries that are
  // hidden, need a terminal or are links give nothing.
  const cases: [string, string, string | undefined][] = [
    ['env GDK_BACKEND=x11 /opt/tool/bin/tool %U', '', 'tool'],
    ['"/opt/My Tool/my tool" --new %f', '', 'my tool'],
    ['/snap/bin/chat %U', '', 'chat'],
    ['/usr/bin/flatpak run --branch=stable --command=chat com.example.Talk @@u %U @@', '', 'chat'],
    ['/usr/bin/flatpak run com.example.Talk @@u %U @@', '', 'talk'],
    ['/usr/bin/flatpak run com.example.Talk', 'StartupWMClass=Talker', 'talker'],
    ['firefox %u', 'NoDisplay=true', undefined],
    ['vim %F', 'Terminal=true', undefined],
    ['firefox %u', 'Type=Link', undefined],
  ];
  for (const [exec, more, name] of cases) expect(named(exec, more), exec).toBe(name);
  // "Game.exe" and "game" become one entry, which keeps the title that only the first has.
  expect(
    programList([
      { name: 'Game.exe', title: 'Game' },
      { name: 'game' },
      { name: 'unins000.exe' },
      null,
      { name: 'explorer' },
    ]),
  ).toEqual([{ name: 'game', title: 'Game' }]);
});

/** An X server that only listens: what the programs' manager is told of them. */
async function listeningScreen() {
  const told: string[] = [];
  // The first place is filled so that real atoms count from 1: `push` returns the new length, and
  // one less is the index of the text just added.
  const atoms = [''];
  const server = createServer((socket) => {
    let greeted = false;
    let kept = Buffer.alloc(0);
    socket.on('error', () => undefined);
    socket.on('data', (data) => {
      kept = Buffer.concat([kept, data]);
      // Without a cookie the client's greeting is exactly 12 bytes. A name and password would
      // follow it and be misread as requests below.
      if (!greeted && kept.length >= 12) {
        greeted = true;
        kept = kept.subarray(12);
        const setup = Buffer.alloc(48);
        // These three values lead `tellManager` to the root window: a maker's name of 3 bytes is
        // padded to 4, one format takes 8, and 32 + 4 + 8 = 44, where 77 stands.
        setup.writeUInt16LE(3, 16);
        setup[21] = 1;
        setup.writeUInt32LE(77, 44);
        socket.write(Buffer.concat([Buffer.from([1, 0, 11, 0, 0, 0, 12, 0]), setup]));
      }
      // One piece of data may hold several requests or only part of one. Each states its length in
      // units of four bytes, so the loop takes whole requests and leaves the remainder in `kept`.
      while (greeted && kept.length >= 4 && kept.length >= kept.readUInt16LE(2) * 4) {
        const length = kept.readUInt16LE(2) * 4;
        const number = (at: number) => kept.readUInt32LE(at);
        const answer = Buffer.alloc(32);
        answer[0] = 1;
        if (kept[0] === 16)
          answer.writeUInt32LE(atoms.push(kept.toString('latin1', 8, 8 + number(4))) - 1, 8);
        // The client's head and numbers put the root at byte 4, the window at 16, the atom at 20
        // and the data from 24. This request gets no answer; an answer here would be taken by the
        // client for the one to its next question.
        if (kept[0] === 25)
          told.push([atoms[number(20)], number(4), number(16), ...[24, 28].map(number)].join(' '));
        else socket.write(answer);
        kept = kept.subarray(length);
      }
    });
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  // The client adds 6000 to the display's number, so the port chosen by the system is given less
  // 6000.
  const display = `127.0.0.1:${(server.address() as AddressInfo).port - 6000}`;
  return { told, display, end: () => server.close() };
}

test('on Linux each window is asked once, its question is put in front, and then it is only put away', async () => {
  const screen = await listeningScreen();
  const keys: string[] = [];
  const host = fakeHost({
    env: { DISPLAY: screen.display },
    ours: (pid) => pid === 42,
    async tool(command, args) {
      const said = args.join(' ');
      // Whatever is not `xprop` is recorded as a key press; the branches below answer the
      // watcher's questions about windows.
      if (command !== 'xprop') return String(keys.push([command, said].join(' ')));
      // A busy computer shows the question late.
      if (said.includes('_NET_CLIENT_LIST'))
        return screen.told.length < 3 ? '0x10, 0x11, 0x12' : '0x10, 0x13';
      // Window 19 (0x13) belongs to window 16 (0x10), which makes it the question that appears
      // late. Window 18 below has another process, 8, so closing process 9 must leave it alone.
      if (said.includes('WM_TRANSIENT_FOR'))
        return said.includes('-id 19') ? 'window id # 0x10' : 'not found.';
      if (said.includes('_NET_WM_PID')) return `_NET_WM_PID = ${said.includes('-id 18') ? 8 : 9}`;
      return 'window id # 0x10';
    },
  });
  const watcher = watchLinux(host).start(() => undefined, { pages: true });
  const window = { hwnd: '16', pid: 9, name: '', title: '', url: '' };
  // The socket works in real time, so `pass` is repeated until enough messages have arrived.
  // Taking them out also sets the count back to 0, on which the list of windows above depends.
  const told = async (count: number) => {
    await vi.waitFor(async () => {
      await host.pass(250);
      expect(screen.told.length).toBeGreaterThanOrEqual(count);
    });
    return screen.told.splice(0);
  };
  watcher?.run(['min', 'close'], window);
  // Window 16 is minimised, both windows of process 9 are asked to close, and the question, window
  // 19, is brought to the front. Window 18 gets nothing.
  expect(await told(4)).toEqual([
    'WM_CHANGE_STATE 77 16 3 0',
    '_NET_CLOSE_WINDOW 77 16 0 2',
    '_NET_CLOSE_WINDOW 77 17 0 2',
    '_NET_ACTIVE_WINDOW 77 19 2 0',
  ]);
  watcher?.run(['kill'], window);
  expect(await told(1)).toEqual(['WM_CHANGE_STATE 77 16 3 0']);
  // Nothing may be sent for the question itself. Window 17 is only minimised, because its program
  // has already been asked.
  watcher?.run(['min', 'close'], { ...window, hwnd: '19' });
  watcher?.run(['min', 'close'], { ...window, hwnd: '17' });
  expect(await told(1)).toEqual(['WM_CHANGE_STATE 77 17 3 0']);
  watcher?.run(['min', 'close'], { ...window, pid: 42 });
  // Window 16 is the active one, so a tab is closed there but not in window 17. Process 42 counts
  // as our own and is left alone.
  watcher?.run(['tab'], { ...window, hwnd: '17' });
  watcher?.run(['tab'], window);
  await host.pass(2000);
  expect(keys).toEqual(['xdotool key --clearmodifiers --window 16 ctrl+w']);
  expect(screen.told).toEqual([]);
  screen.end();
  const wayland = fakeHost({ env: { DISPLAY: ':1', XDG_SESSION_TYPE: 'Wayland' } });
  expect([watchLinux(wayland).supported(), watchLinux(host).supported()]).toEqual([false, true]);
});

test('the screen’s password is that of this computer, where several share a file', () => {
  // Each field starts with its length in two bytes, high byte first; the fixed 0 limits these
  // texts to 255 bytes. `entry` puts two more bytes in front, which `cookieFor` skips.
  const field = (text: string) => Buffer.concat([Buffer.from([0, text.length]), Buffer.from(text)]);
  const entry = (...fields: string[]) => Buffer.concat([Buffer.from([1, 0]), ...fields.map(field)]);
  const file = Buffer.concat([
    entry('attic', '1', 'MIT-MAGIC-COOKIE-1', 'other'),
    entry('desk', '0', 'MIT-MAGIC-COOKIE-1', 'zero'),
    entry('desk', '1', 'XDM-AUTHORIZATION-1', 'unknown'),
    entry('desk', '1', 'MIT-MAGIC-COOKIE-1', 'own'),
  ]);
  const said = [
    ['1', 'desk'],
    ['0', 'desk'],
    ['1', 'cellar'],
    ['2', 'desk'],
  ].map(([screen = '', computer = '']) => String(cookieFor(file, screen, computer)));
  // "own" wins although "attic" comes earlier for the same screen, and the entry of an unknown
  // kind is passed over. "cellar" has no entry, so it gets the first that fits screen 1; screen 2
  // has none at all.
  expect(said).toEqual(['own', 'zero', 'other', '']);
});

test('a Mac’s script tells of the page in front, and its act closes only that tab', () => {
  expect([
    macName('com.google.Chrome.beta', 'x'),
    macName('', 'Google Chrome Canary.app'),
    macName('', '/A/Discord.app'),
  ]).toEqual(['chrome', 'chrome', 'discord']);
  // The process id is written twice, since it also serves as the window's number.
  expect(macLine('12\tcom.apple.Safari\tSafari.app\tNews\tnews.example\n')?.line).toBe(
    '12\t12\tsafari\tNews\tnews.example',
  );
  expect([macLine('x\ta\tb\tc\td'), macLine('1\ta\tb\tc')]).toEqual([null, null]);

  const said: string[] = [];
  // The script loops without end, so the eighth wait throws to get out of it.
  let looks = 0;
  let closed = 0;
  const no = { isNil: () => false };
  const app = {
    ...no,
    terminated: false,
    processIdentifier: 12,
    bundleIdentifier: 'com.apple.Safari',
    localizedName: 'Safari',
    bundleURL: { ...no, lastPathComponent: 'Safari.app' },
  };
  const native = (text: string) => ({ dataUsingEncoding: () => text });
  const tab = { name: () => 'The\tNews', url: () => 'news.example/a b', close: () => closed++ };
  const sandbox = createContext({
    ObjC: { import: () => undefined, unwrap: (x: unknown) => x },
    // `$` is both a function that turns text into a native string and the holder of the system's
    // classes, hence `Object.assign`.
    Application: () => ({ running: () => true, windows: [{ currentTab: tab }] }),
    $: Object.assign(native, {
      NSFileHandle: { fileHandleWithStandardOutput: { writeData: (text: string) => said.push(text) } },
      NSRunLoop: {
        currentRunLoop: {
          runUntilDate() {
            if (++looks > 7) throw new Error('enough');
          },
        },
      },
      NSDate: { dateWithTimeIntervalSinceNow: () => 0 },
      NSWorkspace: { sharedWorkspace: { frontmostApplication: app } },
      NSRunningApplication: { runningApplicationWithProcessIdentifier: () => app },
    }),
  });
  expect(() => runInContext(`${MAC.WATCH}; run(['pages'])`, sandbox)).toThrow('enough');
  // The tab in the title becomes a space and the space in the address disappears, so the line
  // keeps its five fields. The unchanged line is told a second time within these looks.
  expect(said).toEqual(Array(2).fill('12\tcom.apple.Safari\tSafari.app\tThe News\tnews.example/ab\n'));
  // The second call names process 13 while process 12 is in front, so only the first closes the
  // tab.
  runInContext(
    `${MAC.ACT}; run(['tab', '12', 'com.apple.Safari', 'safari']); run(['tab', '13', 'com.apple.Safari', 'safari'])`,
    sandbox,
  );
  expect(closed).toBe(1);
});

test('elsewhere, too, a program is asked to close once and then put away', () => {
  const acts: string[] = [];
  const mac = fakeHost({
    platform: 'darwin',
    helper: () => ({ write: () => undefined, stop: () => undefined }),
    tool: async (_, args) => String(acts.push(args.slice(4, 6).join(' '))),
  });
  const windows = fakeHost({
    platform: 'win32',
    helper: () => ({ write: (line) => void acts.push(line), stop: () => undefined }),
  });
  const window = { hwnd: '16', pid: 9, name: '', title: '', url: '' };
  const all = (watching: Watching) => {
    const watcher = watching.start(() => undefined, { pages: true });
    for (const commands of [['min', 'close'], ['kill'], ['min', 'close'], ['tab']] as const)
      watcher?.run(commands, window);
    // Neither a window that is not a plain number nor a process that is not a number may lead to
    // an act.
    watcher?.run(['min', 'close'], { ...window, hwnd: '12x', pid: Number.NaN });
    return acts.splice(0);
  };
  // The Mac is asked to quit once; every later "min" or "kill" only hides the program.
  expect(all(watchMac(mac))).toEqual(['quit 9', 'hide 9', 'hide 9', 'tab 9']);
  expect(all(watchWindows(windows))).toEqual(['min 16', 'close 16', 'min 16', 'min 16', 'tab 16']);
  expect(watchWindows(windows).nameOfFile('C:\\Games\\Game.exe')).toBe('game');
});
