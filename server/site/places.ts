// Where a request comes from, the sky above a place, and the languages there are.
import { text } from '../base/fields.ts';
import { badInput } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { countryOf } from '../base/where.ts';
import { Skies } from './weather.ts';

export function placeRoutes(routes: Routes, services: Services, published: () => string[]): void {
  const { settings, clock, instead } = services;
  const skies = new Skies(clock, settings.weather);

  routes.open('GET', '/api/where', ({ header }) => ({ country: countryOf(services, header) }));

  routes.open('GET', '/api/weather', ({ query }) => instead.sky ?? skies.over(query('place'), query('tz')));

  // Heard and not kept: nothing here depends on where somebody is.
  routes.signed('POST', '/api/region', ({ body }) => {
    if (!/^[a-z]{2}$/.test(text(body, 'country', 2, 2))) throw badInput();
    text(body, 'region', 0, 80);
    return {};
  });

  routes.open('GET', '/api/locales', ({ query }) => {
    const { enabled = true, langs = published(), preview } = instead.locales ?? {};
    const shown = preview !== undefined && query('preview') === preview.token;
    const all = new Set(['en', ...langs, ...(shown ? preview.langs : [])]);
    return { enabled, langs: [...all], ...(shown && { preview: true }) };
  });
}
