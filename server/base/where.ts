// The country of a request, from what a proxy says or the setting; an address is never looked up elsewhere.
import type { Services } from './services.ts';

export function countryOf(
  { settings, instead }: Services,
  header: (name: string) => string | undefined,
): string | null {
  if (instead.country !== undefined) return instead.country;
  const said = settings.countryHeader && header(settings.countryHeader)?.toLowerCase();
  return said && /^[a-z]{2}$/.test(said) ? said : settings.country;
}
