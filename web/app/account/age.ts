// Extra protection as the server has it: it moves without this device, on an 18th birthday and by another device's press.
import { t } from '../base/words.ts';
import { me, setUser } from '../core/device.ts';
import { quietly } from '../frame/quietly.ts';
import { requestRender } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { gaSync } from './analytics.ts';

interface AgeFlags {
  is_minor?: unknown;
  minor_by_age?: unknown;
  /** Protection by age has ended since this day. */
  adult_since?: unknown;
}

/** The one way in for these marks. Whoever turned 18 is told once: from then on both sides agree. */
export function syncAgeFlags({ is_minor, minor_by_age, adult_since }: AgeFlags): void {
  const user = me();
  if (typeof is_minor !== 'boolean' || !user?.id) return;
  const minorByAge = minor_by_age === true;
  const was = user.isMinor === true;
  if (was === is_minor && !!user.minorByAge === minorByAge) return;
  setUser({ ...user, isMinor: is_minor, minorByAge });
  if (was && !is_minor && adult_since) toast(t('v2.safe.adultNow'), 6000);
  quietly(gaSync);
  requestRender();
}
