// What a link in a mail opens.
import type { Services } from '../base/services.ts';
import { SMALL_PAGE_HEADERS, smallPage } from '../base/small-page.ts';
import type { Language } from '../base/words.ts';

/**
 * Words are looked up by name and part, so 'confirmed' with 'T' reads v2.server.page.confirmedT. A
 * new name therefore needs both a T and a B entry in the words.
 */
export function page({ words, site }: Services, language: Language, name: 'confirmed' | 'expired'): Response {
  const say = (key: 'T' | 'B') => words.say(language, `v2.server.page.${name}${key}`);
  const link = { to: `${site}/app`, text: words.say(language, 'v2.server.page.open') };
  return new Response(smallPage({ language, title: say('T'), text: say('B'), link }), {
    headers: SMALL_PAGE_HEADERS,
  });
}
