// The way to a provider's page.
import { API } from '../core/sync/api.ts';

/** The one place that leaves the page for a provider. */
export function calendarGo(address: unknown): boolean {
  const url = typeof address === 'string' ? URL.parse(address, API() || location.href) : null;
  const own = url && [location.origin, URL.parse(API() || location.href)?.origin].includes(url.origin);
  if (!url || !(own || url.protocol === 'https:')) return false;
  location.assign(url.href);
  return true;
}
