// What is being put together in the sheet for doing something with others: with whom, what and when.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { nameList, t } from '../base/words.ts';
import { mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { linkedBuddies } from './people.ts';

export interface PlanDraft {
  title: string;
  mins: number;
  /** Null while a time is to be found. */
  at: number | null;
  /** At once, and together. */
  sailNow?: true;
}

/** Ids of the buddies picked, in that order. */
export let planWith: readonly string[] = [];
export let planDraft: PlanDraft | null = null;

export function pickBuddies(ids: readonly string[]): void {
  planWith = ids;
}
export function setPlanDraft(draft: PlanDraft | null): void {
  planDraft = draft;
}

/** Those picked, as a sentence lists them. */
export const pickedNames = (): string => {
  const known = new Map(linkedBuddies().map(({ id, name }) => [id, name]));
  return nameList(planWith.flatMap((id) => known.get(id) ?? []));
};

/** How often the sheet was painted: an answer to an earlier step paints nothing any more. */
let step = 0;
export const bpStep = (): number => step;

/** Replaces what the sheet shows, or opens it. */
export function bpPaint(title: () => string, body: () => Markup, open = false): void {
  step++;
  const inside = () => html`<span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="bpt">${esc(title())}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'bp')}>${icon('x')}</button></div>${body()}`;
  if (openPanel('bp')) repaintSheet('bp', inside);
  else if (open)
    mountSheet(
      'bp',
      () => html`<section class="sheet ask" id="bpsheet" aria-labelledby="bpt">${inside()}</section>`,
    );
}
