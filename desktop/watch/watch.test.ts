import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createContext, runInContext } from 'node:vm';
import { expect, test } from 'vitest';
import { lineCutter } from '../lib/lines.ts';
import { programList } from '../lib/programs.ts';
import { fakeHost } from '../testing.ts';
import { linuxName, nameOf, readActive, readDesktop, readWindow, toLine, watchLinux } from './linux.ts';
import { SCRIPTS as MAC, toLine as macLine, macName, watchMac } from './mac.ts';
import { watchWindows } from './windows.ts';

test('lines are whole, also where a piece ends within a letter', () => {
  const lines: string[] = [];
  const cut = lineCutter((line) => lines.push(line));
  const data = new TextEncoder().encode('Über\nzwei\nrest');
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
  expect(toLine('0x3a00007', facts, () => 'firefox')).toBe('60817415\t12\tfirefox\tSay "hi"\t');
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
  const file = join(mkdtempSync(join(tmpdir(), 'tolvek-name-')), 'a-game-with-a-long-name');
  symlinkSync('/bin/sleep', file);
  const game = spawn(file, ['30']);
  await once(game, 'spawn');
  expect(nameOf({ pid: game.pid as number, inst: '', cls: '', title: '' })).toBe('a-game-with-a-long-name');
  game.kill();
});

test('the name that a menu’s entry has when it runs', () => {
  const named = (exec: string, more = '') =>
    readDesktop(
      `[Desktop Entry]\nName[de]=X\nName=Tool\nExec=${exec}\n${more}\n[Desktop Action n]\nExec=other`,
    )?.name;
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

test('on Linux a window is asked as its own cross asks it, and the program never touches itself', async () => {
  const ran: string[] = [];
  let slow = true;
  const tools = mkdtempSync(join(tmpdir(), 'tolvek-tools-'));
  writeFileSync(join(tools, 'wmctrl'), '');
  const host = fakeHost({
    env: { DISPLAY: ':1', PATH: tools },
    ours: (pid) => pid === 42,
    async tool(command, args) {
      if (command === 'xprop') return 'window id # 0x10';
      ran.push([command, ...args].join(' '));
      return command === 'wmctrl' && slow ? null : '';
    },
    signal: (pid, how) => void ran.push(`${how} ${pid}`),
  });
  const watcher = watchLinux(host).start(() => undefined, { pages: true });
  const window = { hwnd: '16', pid: 9, name: '', title: '', url: '' };
  const run = async (...commands: Parameters<NonNullable<typeof watcher>['run']>[0]) => {
    ran.length = 0;
    watcher?.run(commands, window);
    await host.pass(2000);
    return ran;
  };
  expect(await run('min', 'close')).toEqual(['xdotool windowminimize 16', 'wmctrl -ic 16']);
  slow = false;
  expect(await run('kill')).toEqual(['wmctrl -ic 16']);
  expect(await run('kill')).toEqual(['SIGKILL 9']);
  expect(await run('tab')).toEqual(['xdotool key --clearmodifiers --window 16 ctrl+w']);
  ran.length = 0;
  watcher?.run(['kill'], { ...window, pid: 42 });
  watcher?.run(['tab'], { ...window, hwnd: '17' });
  await host.pass(0);
  expect(ran).toEqual([]);
  const wayland = fakeHost({ env: { DISPLAY: ':1', XDG_SESSION_TYPE: 'Wayland' } });
  expect([watchLinux(wayland).supported(), watchLinux(host).supported()]).toEqual([false, true]);
});

test('on Linux a question is put in front, however late a busy computer answers', async () => {
  const tools = mkdtempSync(join(tmpdir(), 'tolvek-tools-'));
  writeFileSync(join(tools, 'wmctrl'), '');
  const ran: string[] = [];
  let looks = 0;
  const host = fakeHost({
    env: { DISPLAY: ':1', PATH: tools },
    async tool(command, args) {
      const said = [command, ...args].join(' ');
      if (said.includes('_NET_CLIENT_LIST')) return ran.length < 2 ? '0x10, 0x11' : '0x10, 0x11, 0x12';
      if (said.includes('WM_TRANSIENT_FOR')) return looks++ ? 'window id # 0x10' : null;
      if (command !== 'xprop') ran.push(said);
      return '';
    },
    signal: (pid, how) => void ran.push(`${how} ${pid}`),
  });
  const watcher = watchLinux(host).start(() => undefined, { pages: true });
  const window = { hwnd: '16', pid: 9, name: '', title: '', url: '' };
  watcher?.run(['min', 'close'], window);
  await host.pass(2000);
  expect(ran).toEqual(['xdotool windowminimize 16', 'wmctrl -ic 16', 'xdotool windowactivate 0x12']);
  // It has asked back: that is no reason to end it, whatever else was seen of it.
  watcher?.run(['kill'], window);
  await host.pass(2000);
  expect(ran.slice(3)).toEqual(['wmctrl -ic 16', 'xdotool windowactivate 0x12']);
});

test('a Mac’s script tells of the page in front, and its act closes only that tab', () => {
  expect([
    macName('com.google.Chrome.beta', 'x'),
    macName('', 'Google Chrome Canary.app'),
    macName('', '/A/Discord.app'),
  ]).toEqual(['chrome', 'chrome', 'discord']);
  expect(macLine('12\tcom.apple.Safari\tSafari.app\tNews\tnews.example\n')?.line).toBe(
    '12\t12\tsafari\tNews\tnews.example',
  );
  expect([macLine('x\ta\tb\tc\td'), macLine('1\ta\tb\tc')]).toEqual([null, null]);

  const said: string[] = [];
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
  expect(said).toEqual(Array(2).fill('12\tcom.apple.Safari\tSafari.app\tThe News\tnews.example/ab\n'));
  runInContext(
    `${MAC.ACT}; run(['tab', '12', 'com.apple.Safari', 'safari']); run(['tab', '13', 'com.apple.Safari', 'safari'])`,
    sandbox,
  );
  expect(closed).toBe(1);
});

test('a Mac’s editor that asks about its text is asked again, not ended', () => {
  const acts: string[] = [];
  const host = fakeHost({
    platform: 'darwin',
    helper: () => ({ write: () => undefined, stop: () => undefined }),
    tool: async (_, args) => String(acts.push(args.slice(4, 6).join(' '))),
    signal: () => void acts.push('signal'),
  });
  const watcher = watchMac(host).start(() => undefined, { pages: true });
  const window = { hwnd: '9', pid: 9, name: '', title: '', url: '' };
  watcher?.run(['min', 'close'], window);
  watcher?.run(['kill'], window);
  expect(acts).toEqual(['quit 9', 'quit 9']);
});

test('Windows is told in lines of a verb and digits', () => {
  const written: string[] = [];
  const host = fakeHost({
    platform: 'win32',
    helper: () => ({ write: (line) => void written.push(line), stop: () => undefined }),
  });
  const watcher = watchWindows(host).start(() => undefined, { pages: true });
  watcher?.run(['min', 'close', 'kill'], { hwnd: '16', pid: 9, name: '', title: '', url: '' });
  watcher?.run(['tab'], { hwnd: '12x', pid: 9, name: '', title: '', url: '' });
  expect(written).toEqual(['min 16', 'close 16', 'kill 9']);
  expect(watchWindows(host).nameOfFile('C:\\Games\\Game.exe')).toBe('game');
});
