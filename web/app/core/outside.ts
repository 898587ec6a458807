// What stands of an account outside the page: notices laid on the device, its widget and lock screen, what is held shut.
// The device goes on telling of it when the page is closed, so it is emptied before somebody leaves.
import { dev, setDev } from './device.ts';
import { ask, can, plug } from './host.ts';

/** The plugin that tells widget and lock screen, on this device. */
export const outside = () => (plug('TolvekFocus') ? 'TolvekFocus' : 'TolvekIOS');

export function emptyOutside(): void {
  const laid = Object.values(dev().remindIds ?? {}).flat();
  if (laid.length) {
    void ask('LocalNotifications', 'cancel', { notifications: laid.map((id) => ({ id })) });
    setDev({ remindIds: {} });
  }
  if (!plug(outside())) return;
  void ask(outside(), 'setNextTask', { name: '', lock: false, when: '', until: 0 });
  void ask(outside(), 'setHarbour', { built: 0, capacity: 0, lights: 0, minutes: 0, day: '' });
  if (can('TolvekFocus', 'setDayPlan')) void ask('TolvekFocus', 'setDayPlan', { day: '', items: [] });
  void ask('TolvekFocus', 'stop');
  void ask('TolvekIOS', 'setSession', { on: false });
}
