// Where a request comes from, the sky above a place, and the languages there are.
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { Skies } from './weather.ts';

export function placeRoutes(routes: Routes, services: Services, published: () => string[]): void {
  const { settings, clock, instead } = services;
  const skies = new Skies(clock, settings.weather);

  // From what a proxy says or the setting; an address is never looked up elsewhere.
  routes.open('GET', '/api/where', ({ header }) => {
    if (instead.country !== undefined) return { country: instead.country };
    const said = settings.countryHeader && header(settings.countryHeader)?.toLowerCase();
    return { country: said && /^[a-z]{2}$/.test(said) ? said : settings.country };
  });

  routes.open('GET', '/api/weather', ({ query }) => instead.sky ?? skies.over(query('place'), query('tz')));

  routes.open('GET', '/api/locales', ({ query }) => {
    const { enabled = true, langs = published(), preview } = instead.locales ?? {};
    const shown = preview !== undefined && query('preview') === preview.token;
    const all = new Set(['en', ...langs, ...(shown ? preview.langs : [])]);
    return { enabled, langs: [...all], ...(shown && { preview: true }) };
  });
}
