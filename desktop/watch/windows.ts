// Windows: one PowerShell says which window is in front, another waits for commands, so nothing is started per window.
// The scripts decide nothing.
import { basename } from 'node:path/win32';
import type { Host } from '../host.ts';
import { BROWSERS, procName } from '../lib/block.ts';
import { isRecord } from '../lib/plain.ts';
import type { ProgramEntry } from '../lib/programs.ts';
import { AGAIN, askedOnce, type Watching } from '../lib/watcher.ts';

/**
 * Head of both long-running scripts. It compiles the system calls into one class, `Tolvek.Native`,
 * and lets failed commands pass silently, so a window that vanishes between two calls does not end
 * the loop.
 */
const NATIVE = `$ErrorActionPreference = 'SilentlyContinue'
Add-Type -Namespace Tolvek -Name Native -MemberDefinition @'
[DllImport("user32.dll")] public static extern IntPtr GetForegroundWindow();
[DllImport("user32.dll", CharSet = CharSet.Unicode)] public static extern int GetWindowText(IntPtr window, System.Text.StringBuilder text, int size);
[DllImport("user32.dll")] public static extern uint GetWindowThreadProcessId(IntPtr window, out uint id);
[DllImport("user32.dll")] public static extern IntPtr FindWindowEx(IntPtr parent, IntPtr after, IntPtr kind, IntPtr title);
[DllImport("user32.dll")] public static extern IntPtr GetWindow(IntPtr window, uint which);
[DllImport("user32.dll")] public static extern bool IsWindowVisible(IntPtr window);
[DllImport("user32.dll")] public static extern bool ShowWindow(IntPtr window, int how);
[DllImport("user32.dll", CharSet = CharSet.Unicode)] public static extern bool PostMessage(IntPtr window, uint message, IntPtr a, IntPtr b);
[DllImport("user32.dll")] public static extern void keybd_event(byte key, byte scan, uint flags, UIntPtr extra);
'@
`;
/**
 * Without this, letters outside the console's code page would be lost in titles. `$false` leaves
 * out the byte order mark, which would stand before the first line or the JSON.
 */
const UTF8 = '[Console]::OutputEncoding = New-Object System.Text.UTF8Encoding $false\n';

/**
 * Looks twice a second and writes window, process id, name, title and address, separated by tabs;
 * tabs and line ends in a title become spaces so that the fields stay in place. A line is written
 * when it differs from the last one, or again after `AGAIN` looks. Searching a browser's window
 * for its first edit field is slow, so the address is read only when the window or its title has
 * changed, and is empty for other programs.
 */
const WATCH = `${NATIVE}${UTF8}Add-Type -AssemblyName UIAutomationClient, UIAutomationTypes
$browsers = '${[...BROWSERS].join(' ')}' -split ' '
function Get-Address($window) {
  try {
    $all = [System.Windows.Automation.AutomationElement]
    $kind = New-Object System.Windows.Automation.PropertyCondition $all::ControlTypeProperty, ([System.Windows.Automation.ControlType]::Edit)
    $bar = $all::FromHandle($window).FindFirst([System.Windows.Automation.TreeScope]::Descendants, $kind)
    $bar.GetCurrentPattern([System.Windows.Automation.ValuePattern]::Pattern).Current.Value
  } catch { '' }
}
$last = ''; $looks = 0; $read = ''; $address = ''
while ($true) {
  $window = [Tolvek.Native]::GetForegroundWindow()
  if ($window -ne [IntPtr]::Zero) {
    $text = New-Object System.Text.StringBuilder 512
    [void][Tolvek.Native]::GetWindowText($window, $text, 512)
    $title = $text.ToString() -replace '[\\t\\r\\n]', ' '
    $id = [uint32]0
    [void][Tolvek.Native]::GetWindowThreadProcessId($window, [ref]$id)
    $name = [string](Get-Process -Id $id).ProcessName
    if ($browsers -contains $name.ToLowerInvariant()) {
      $key = "$($window.ToInt64()) $title"
      if ($key -cne $read) { $address = [string](Get-Address $window) -replace '[\\t\\r\\n ]', ''; $read = $key }
    } else { $address = ''; $read = '' }
    $line = ($window.ToInt64(), $id, $name, $title, $address) -join "\`t"
    $looks++
    if ($line -cne $last -or $looks -ge ${AGAIN}) {
      [Console]::Out.WriteLine($line); [Console]::Out.Flush()
      $last = $line; $looks = 0
    }
  }
  Start-Sleep -Milliseconds 500
}`;

/**
 * Reads one command per line, such as "close 16", skips whatever does not match, and ends when its
 * input is closed. For "close" it first collects all visible windows of the program and only then
 * posts to them, so that windows going away do not disturb the search; posting does not wait for a
 * program that shows a question. "tab" works by key presses, which go to whichever window has the
 * focus, hence the check that the wanted one is still in front.
 */
const ACT = `${NATIVE}$none = [IntPtr]::Zero
function Get-Owner($window) {
  $id = [uint32]0
  [void][Tolvek.Native]::GetWindowThreadProcessId($window, [ref]$id)
  $id
}
while ($null -ne ($line = [Console]::In.ReadLine())) {
  if ($line -notmatch '^(min|tab|close) ([0-9]+)$') { continue }
  $verb = $Matches[1]; $window = [IntPtr][int64]$Matches[2]
  # Not a dialog of another window: somebody may be giving their text a name in it.
  if ($verb -eq 'min' -and [Tolvek.Native]::GetWindow($window, 4) -eq $none) { [void][Tolvek.Native]::ShowWindow($window, 6) }
  if ($verb -eq 'close') {
    $program = Get-Owner $window; $open = @(); $next = $none
    while (($next = [Tolvek.Native]::FindWindowEx($none, $next, $none, $none)) -ne $none) {
      if ([Tolvek.Native]::IsWindowVisible($next) -and (Get-Owner $next) -eq $program) { $open += $next }
    }
    foreach ($one in $open) { [void][Tolvek.Native]::PostMessage($one, 0x0010, $none, $none) }
  }
  if ($verb -eq 'tab' -and [Tolvek.Native]::GetForegroundWindow() -eq $window) {
    foreach ($key in (0x11, 0), (0x57, 0), (0x57, 2), (0x11, 2)) {
      [Tolvek.Native]::keybd_event($key[0], 0, $key[1], [UIntPtr]::Zero)
    }
  }
}`;

/**
 * Only processes with a main window are listed. The JSON is an object for one process, a list for
 * several and nothing at all for none; `runJson` takes all three.
 */
const LIST = `$ErrorActionPreference = 'SilentlyContinue'
${UTF8}Get-Process | Where-Object { $_.MainWindowHandle -ne 0 } |
  ForEach-Object { @{ name = $_.ProcessName; title = $_.MainWindowTitle } } | ConvertTo-Json -Compress`;

/**
 * Goes through the shortcuts in the start menus and on the desktops, subfolders included. The name
 * comes from the program a shortcut leads to, the title from the shortcut's own file name; those
 * that do not lead to an .exe are dropped.
 */
const INSTALLED = `$ErrorActionPreference = 'SilentlyContinue'
${UTF8}$shell = New-Object -ComObject WScript.Shell
'AllUsersStartMenu', 'StartMenu', 'Desktop', 'AllUsersDesktop' | ForEach-Object { $shell.SpecialFolders.Item($_) } |
  Where-Object { $_ } | ForEach-Object { Get-ChildItem -LiteralPath $_ -Filter *.lnk -Recurse } | ForEach-Object {
    $target = $shell.CreateShortcut($_.FullName).TargetPath
    if ($target -match '\\.exe$') { @{ name = [IO.Path]::GetFileNameWithoutExtension($target); title = $_.BaseName } }
  } | ConvertTo-Json -Compress`;

export const SCRIPTS = { WATCH, ACT, MINIMISE: ACT, LIST, INSTALLED };

const SHELL = 'powershell.exe';
/**
 * `-EncodedCommand` expects Base64 of UTF-16LE text and must stay last, as the script is its
 * value. This way quotes and line breaks in the scripts need no escaping.
 */
const argsFor = (script: string): string[] => [
  ...'-NoProfile -NonInteractive -ExecutionPolicy Bypass -WindowStyle Hidden -EncodedCommand'.split(' '),
  Buffer.from(script, 'utf16le').toString('base64'),
];

export function watchWindows(host: Host): Watching {
  const supported = () => host.platform === 'win32';

  // Answers an empty list on another platform, when the tool fails and when its output is not
  // JSON, so callers need not handle errors.
  async function runJson(script: string): Promise<ProgramEntry[]> {
    if (!supported()) return [];
    try {
      // Output that is missing or blank counts as an empty list. `isRecord` has to come before the
      // look at `name`: a null entry would throw there and lose the whole list.
      const read: unknown = JSON.parse((await host.tool(SHELL, argsFor(script), 20_000))?.trim() || '[]');
      // A single one comes without its list.
      return (Array.isArray(read) ? read : [read])
        .filter(isRecord)
        .filter(({ name }) => name)
        .map(({ name, title }) => ({ name: String(name), title: String(title ?? '') }));
    } catch {
      return [];
    }
  }

  return {
    supported,
    seesPages: true,
    // The Windows `basename` splits at backslashes on every platform: "C:\Games\Game.exe" gives
    // "game".
    nameOfFile: (path) => procName(basename(path)),
    openPrograms: () => runJson(LIST),
    installedPrograms: () => runJson(INSTALLED),
    start(heard) {
      if (!supported()) return null;
      const watching = host.helper(SHELL, argsFor(WATCH), heard);
      const acting = watching && host.helper(SHELL, argsFor(ACT), () => undefined);
      // Both helpers are needed. If the second does not start, the first is stopped, or it would
      // run on with nobody to stop it.
      if (!watching || !acting) {
        watching?.stop();
        return null;
      }
      // Made anew for each start, since it remembers who was asked: the first "min, close" for a
      // window passes whole, a later one leaves only "min".
      const gently = askedOnce();
      return {
        run(commands, window) {
          // The window's number becomes part of a command line for the script, so anything but
          // digits, such as "12x", is dropped, as are our own windows.
          if (host.ours(window.pid) || !/^\d+$/.test(window.hwnd)) return;
          for (const command of gently(commands, window)) acting.write(`${command} ${window.hwnd}`);
        },
        stop() {
          watching.stop();
          acting.stop(1500);
        },
      };
    },
  };
}
