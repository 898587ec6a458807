// Short links, such as one on a poster: where they lead and how many came by them. Nothing about a visitor is kept.
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';

/**
 * Two to 40 characters, the first no hyphen: `a` is refused, `a1` passes.
 */
export const LINK_NAME = /^[a-z\d][a-z\d-]{1,39}$/;

export interface Link {
  name: string;
  target: string;
  visits: number;
  firsts: number;
}

export const linksOf = ({ store }: Services): Link[] => store.all<Link>('select * from link order by name');

/**
 * A name that exists gets the new target and keeps its counts. A bad name throws before anything
 * is written.
 */
export async function setLink({ store }: Services, name: string, target: string): Promise<void> {
  if (!LINK_NAME.test(name)) throw new Error(`"${name}" can't be a short link`);
  await store.write(() =>
    store.run(
      'insert into link (name, target) values (?, ?) on conflict (name) do update set target = excluded.target',
      name,
      target,
    ),
  );
}

export function linkRoutes(routes: Routes, { store }: Services): void {
  routes.open('GET', '/api/go/:name', async ({ param, query }) => {
    // Stored names are in lower case, so `Poster` has to become `poster` to be found.
    const name = param('name').toLowerCase();
    const link = LINK_NAME.test(name) && store.one<Link>('select * from link where name = ?', name);
    if (!link) return { ok: false };
    // Only the exact value 1 counts; without either flag the link is answered and nothing is
    // written.
    const [visit, first] = [query('count') === '1' ? 1 : 0, query('first') === '1' ? 1 : 0];
    // Added up in SQL, so two visits at once both count.
    if (visit || first)
      await store.write(() =>
        store.run(
          'update link set visits = visits + ?, firsts = firsts + ? where name = ?',
          visit,
          first,
          name,
        ),
      );
    return { ok: true, target: link.target };
  });
}
