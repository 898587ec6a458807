// What is done once the program has ended: a new version takes the place of the old one, and is opened. Each script
// waits for the process first, so that no file is replaced while it is in use.
import { dirname } from 'node:path';

export type Kind = 'win32' | 'darwin' | 'appimage' | 'deb';

export interface After {
  reopen?: boolean;
  hidden?: boolean;
}

export interface Here {
  pid: number;
  executable: string;
  /** The AppImage that runs, when it is one. */
  appImage?: string | undefined;
}

const sh = (text: string) => `'${text.replaceAll("'", "'\\''")}'`;
const ps = (text: string) => `'${text.replaceAll("'", "''")}'`;

function windows(file: string, { pid, executable }: Here, reopen: boolean, hidden: boolean): string[] {
  const inFront = reopen && !hidden;
  return [
    `while (Get-Process -Id ${pid} -ErrorAction SilentlyContinue) { Start-Sleep -Milliseconds 300 }`,
    `Start-Process -FilePath ${ps(file)} -ArgumentList '/S'${inFront ? ", '--force-run'" : ''} -Wait`,
    ...(reopen && hidden ? [`Start-Process -FilePath ${ps(executable)} -ArgumentList '--hidden'`] : []),
    'Start-Sleep -Seconds 2',
    `Remove-Item -LiteralPath ${ps(file)} -Force -ErrorAction SilentlyContinue`,
  ];
}

/** The new program is copied beside the old one and takes its place by renaming: a full disk leaves the old one. */
function mac(file: string, { executable }: Here, reopen: boolean, hidden: boolean): string[] {
  const folder = dirname(file);
  const bundle = dirname(dirname(dirname(executable)));
  const [old, next, mount] = [`${bundle}.old`, `${bundle}.new`, `${folder}/mnt`].map(sh);
  return [
    `mkdir -p ${mount}`,
    `hdiutil attach -nobrowse -readonly -mountpoint ${mount} ${sh(file)} >/dev/null 2>&1 || exit 1`,
    `app=$(ls -d ${mount}/*.app 2>/dev/null | head -n 1)`,
    'if [ -n "$app" ]; then',
    `  rm -rf ${next} ${old}`,
    `  if ditto "$app" ${next} && mv ${sh(bundle)} ${old}; then`,
    `    if mv ${next} ${sh(bundle)}; then rm -rf ${old}; else mv ${old} ${sh(bundle)}; fi`,
    '  fi',
    `  rm -rf ${next}`,
    'fi',
    `hdiutil detach -force ${mount} >/dev/null 2>&1`,
    `rm -rf ${sh(folder)}`,
    ...(reopen ? [hidden ? `open -g ${sh(bundle)} --args --hidden` : `open ${sh(bundle)}`] : []),
  ];
}

function appImage(
  file: string,
  { appImage: running = '' }: Here,
  reopen: boolean,
  hidden: boolean,
): string[] {
  const next = sh(`${running}.new`);
  return [
    `{ cp ${sh(file)} ${next} && chmod 755 ${next} && mv -f ${next} ${sh(running)}; } || rm -f ${next}`,
    `rm -rf ${sh(dirname(file))}`,
    ...(reopen ? [`${sh(running)}${hidden ? ' --hidden' : ''} >/dev/null 2>&1 &`] : []),
  ];
}

const deb = (file: string): string[] => [
  `pkexec /usr/bin/dpkg -i ${sh(file)}`,
  `rm -rf ${sh(dirname(file))}`,
  'if command -v tolvek >/dev/null; then tolvek >/dev/null 2>&1 & else /opt/Tolvek/tolvek >/dev/null 2>&1 & fi',
];

/** The command and its arguments. */
export function after(
  kind: Kind,
  file: string,
  here: Here,
  { reopen = true, hidden = false }: After = {},
): [command: string, args: string[]] {
  if (kind === 'win32') {
    const script = windows(file, here, reopen, hidden).join('; ');
    const quiet = ['-NoProfile', '-NonInteractive', '-WindowStyle', 'Hidden'];
    return ['powershell.exe', [...quiet, '-Command', script]];
  }
  const wait = `while kill -0 ${here.pid} 2>/dev/null; do sleep 0.3; done`;
  const install =
    kind === 'deb' ? deb(file) : (kind === 'darwin' ? mac : appImage)(file, here, reopen, hidden);
  return ['/bin/sh', ['-c', [wait, ...install].join('\n')]];
}
