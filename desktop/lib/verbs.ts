// The verbs that the program lends the page. All of them stand here, or it doesn't compile.
import type { DesktopPlugins } from '../../web/lib/plugins.d.ts';

export type Verbs = { [Name in keyof DesktopPlugins]: { [Verb in keyof DesktopPlugins[Name]]: true } };

export const VERBS: Verbs = {
  LocalNotifications: {
    schedule: true,
    cancel: true,
    getPending: true,
    checkPermissions: true,
    requestPermissions: true,
  },
  TolvekFocus: {
    start: true,
    stop: true,
    status: true,
    openSetup: true,
    pickApps: true,
    setAlarm: true,
    setNextTask: true,
    setHarbour: true,
    setLanguage: true,
    setLogin: true,
    setWidget: true,
    setDayPlan: true,
    popOut: true,
    installUpdate: true,
    updateStatus: true,
  },
};
