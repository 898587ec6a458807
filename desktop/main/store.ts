// The files in the program's data folder. Whatever they hold, the program starts.
import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { isRecord } from '../lib/plain.ts';
import type { Program, Settings, WidgetChoice } from './program.ts';

const DEFAULTS: Settings = { lang: 'en', apps: [], toldTray: false, loginAsked: false };
export const MAX_APPS = 200;

function widgetIn(value: unknown): WidgetChoice | undefined {
  if (!isRecord(value)) return undefined;
  const { size, top, x, y } = value;
  return {
    ...(typeof size === 'string' && { size }),
    ...(typeof top === 'boolean' && { top }),
    ...(Number.isFinite(x) && Number.isFinite(y) && { x: x as number, y: y as number }),
  };
}

/** Fields that fit; those that this program doesn't know are left as they are. */
export function settingsIn(file: unknown, pick: (lang: unknown) => string): Settings {
  if (!isRecord(file)) return { ...DEFAULTS, apps: [] };
  const { lang, apps, toldTray, loginAsked, widget, ...others } = file;
  const choice = widgetIn(widget);
  return {
    ...others,
    lang: pick(lang),
    apps: (Array.isArray(apps) ? apps : []).filter((x) => typeof x === 'string').slice(0, MAX_APPS),
    toldTray: toldTray === true,
    loginAsked: loginAsked === true,
    ...(choice && { widget: choice }),
  };
}

export function store(p: Program) {
  const path = (name: string) => join(p.host.folders.data, name);
  const writeJson = (name: string, value: unknown): void => {
    try {
      mkdirSync(p.host.folders.data, { recursive: true });
      writeFileSync(`${path(name)}.tmp`, JSON.stringify(value));
      renameSync(`${path(name)}.tmp`, path(name));
    } catch {
      // It is whole in memory and is written again with the next change.
    }
  };
  return {
    writeJson,
    readJson(name: string): unknown {
      try {
        return JSON.parse(readFileSync(path(name), 'utf8'));
      } catch {
        return undefined;
      }
    },
    saveSettings: () => writeJson('settings.json', p.settings),
  } satisfies Partial<Program>;
}
