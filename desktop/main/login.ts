// Starting with the computer. A widget lives only while the program runs, so whoever has one has this, too.
import { existsSync, mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Program } from './program.ts';

export function login(p: Program) {
  const { host } = p;
  const linux = host.platform === 'linux';
  const folder = join(host.folders.config, 'autostart');
  const file = join(folder, 'tolvek.desktop');

  function setLogin(on: boolean): void {
    try {
      if (!linux) {
        host.login.set(on);
        return;
      }
      if (!on) {
        rmSync(file, { force: true });
        return;
      }
      const program = (host.env['APPIMAGE'] || host.executable).replaceAll('"', '');
      const lines = [
        '[Desktop Entry]',
        'Type=Application',
        'Name=Tolvek',
        `Exec="${program}" --hidden`,
        'X-GNOME-Autostart-enabled=true',
        'Terminal=false',
      ];
      mkdirSync(folder, { recursive: true });
      writeFileSync(file, lines.map((line) => `${line}\n`).join(''));
    } catch {
      // Then it stays as it was, and the switch shows that.
    }
  }

  const state = () => {
    try {
      return host.login.state();
    } catch {
      return { on: false, blocked: false, byItself: false };
    }
  };
  const loginOn = () => (linux ? existsSync(file) : state().on);

  function widgetAtLogin(): boolean {
    if (!p.widgetSize() || !host.installed) return false;
    // On Linux the file has to name the program that runs now. Elsewhere an entry for another path reads as off.
    if (linux || !loginOn()) setLogin(true);
    return true;
  }

  return {
    loginOn,
    widgetAtLogin,
    loginBlocked(): 'mac' | 'windows' | '' {
      if (linux || !host.installed || !state().blocked) return '';
      return host.platform === 'darwin' ? 'mac' : 'windows';
    },
    /** Once. After that it is the person's own switch. */
    firstLogin(): void {
      if (!host.installed || p.settings.loginAsked) return;
      setLogin(true);
      p.settings.loginAsked = true;
      p.saveSettings();
    },
    chooseLogin(on: boolean): boolean {
      if (!on && p.widgetSize()) {
        widgetAtLogin();
        return false;
      }
      setLogin(on);
      p.settings.loginOff = !on;
      p.saveSettings();
      return true;
    },
  } satisfies Partial<Program>;
}
