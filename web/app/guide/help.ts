// What a screen is for, whenever somebody asks: two sentences and an example.
import { icon } from '../base/icons.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { type Helped, TAB_HELP } from '../frame/help-mark.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { openManual } from './manual.ts';

export function openHelp(tab: string): void {
  if (!TAB_HELP.includes(tab as Helped)) return;
  const of = tab as Helped;
  const example = () => ([1, 2, 3] as const).map((n) => html`<li>${esc(t(`help.tabDemo.${of}.${n}`))}</li>`);
  mountSheet(
    'help',
    () => html`<section class="sheet" id="helpsheet" aria-labelledby="helpt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="helpt">${esc(t(`nav.${of}`))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <p>${esc(t(`help.tab.${of}`))}</p><ol class="example">${example()}</ol>
    <button type="button" class="btn btn--secondary btn--full" ${press('helpToManual')}>${esc(t('buttons.openManual'))}</button></section>`,
  );
}

/** The guide takes the sheet's place, or comes forward where it lay beneath. */
export function helpToManual(): void {
  closeOverlay('help');
  openManual();
}
