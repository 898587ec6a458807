// The Settings pane "Look": language, theme, the sky, rewards, and what makes the screen easier to read.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { langName, t } from '../base/words.ts';
import { contrastPref, motionPref, rewardsHidden, sceneryMoving, textPref, themePref } from './appearance.ts';
import { choiceField, settingsField } from './choice.ts';
import { languagesOffered } from './language.ts';

const heading = (text: string): Markup => html`<h3 class="section-h">${esc(text)}</h3>`;

/**
 * Gives `null` when there is no language library or no choice to offer, and the pane then goes
 * without this field. The buttons are built here rather than by `choiceField`, as each carries the
 * language's name from the library as its title and `langName` as its text.
 */
function language(): Markup | null {
  const library = globalThis.I18N;
  if (!library || !languagesOffered()) return null;
  const current = library.getLanguage();
  const title = t('settings.language');
  const buttons = library.getOfferedLanguages().map(({ code, name }) => {
    const on = code === current;
    // The class is cast to `Markup` because it is a piece of a tag, not text. `aria-pressed` is
    // spelled out as `true` or `false`, since a toggle button that is not pressed must say so;
    // leaving it out would make it a plain button.
    return html`<button type="button"${on && (' class="on"' as Markup)} aria-pressed="${esc(String(on))}" title="${esc(name)}" ${press('setLanguage', code)}>${esc(langName(code))}</button>`;
  });
  return settingsField(
    title,
    html`<div class="seg seg--many" role="group" aria-label="${esc(title)}">${buttons}</div>`,
    t('help.languageNote'),
  );
}

/**
 * Reads every preference at the moment it is called, so a change shows only once the pane is drawn
 * again. Each field gets its pairs of value and label, the value that holds now, and a function
 * that turns a picked value into its action. Scenery and rewards are kept as yes or no, so they
 * are translated both ways: picking `still` sends `false` to `setSceneryMoving`, and picking
 * `shown` sends `false` to `setRewardsHidden`. When renaming such a value, change it in the pair,
 * the current value and the comparison together.
 */
export function lookPaneHTML(): Markup {
  return html`${heading(t('settings.appearance'))}
    ${language()}
    ${choiceField(
      t('settings.theme'),
      [
        ['light', t('theme.light')],
        ['dark', t('theme.dark')],
        ['system', t('theme.system')],
      ],
      themePref(),
      (v) => press('setThemeMode', v),
      t('help.themeNote'),
    )}
    ${choiceField(
      t('v2.scene.label'),
      [
        ['moving', t('v2.scene.on')],
        ['still', t('v2.scene.off')],
      ],
      sceneryMoving() ? 'moving' : 'still',
      (v) => press('setSceneryMoving', v === 'moving'),
      t('v2.scene.note'),
    )}
    ${choiceField(
      t('v2.calm.label'),
      [
        ['shown', t('v2.calm.shown')],
        ['hidden', t('v2.calm.hidden')],
      ],
      rewardsHidden() ? 'hidden' : 'shown',
      (v) => press('setRewardsHidden', v === 'hidden'),
      t('v2.calm.note'),
    )}
    ${heading(t('v2.a11y.group'))}
    ${choiceField(
      t('v2.a11y.motion'),
      [
        ['full', t('v2.a11y.motionFull')],
        ['still', t('v2.a11y.motionStill')],
      ],
      motionPref(),
      (v) => press('setMotionPref', v),
      t('v2.a11y.motionNote'),
    )}
    ${choiceField(
      t('v2.a11y.contrast'),
      [
        ['normal', t('v2.a11y.contrastNormal')],
        ['more', t('v2.a11y.contrastMore')],
      ],
      contrastPref(),
      (v) => press('setContrastPref', v),
      t('v2.a11y.contrastNote2'),
    )}
    ${choiceField(
      t('v2.a11y.text'),
      [
        ['normal', t('v2.a11y.textNormal')],
        ['large', t('v2.a11y.textLarge')],
        ['larger', t('v2.a11y.textLarger')],
      ],
      textPref(),
      (v) => press('setTextPref', v),
      t('v2.a11y.textNote'),
      t('v2.a11y.deviceOnly'),
    )}`;
}
