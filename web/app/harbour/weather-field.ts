// The weather's switch in Settings.
import { html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { seg, settingsField } from '../frame/choice.ts';
import { weatherOn } from './weather.ts';

/**
 * Demo mode marks "off" here too, whatever the device has saved.
 */
export function weatherFieldHTML(): Markup {
  const title = t('v2.weather.show');
  const values = [
    ['on', t('v2.weather.on')],
    ['off', t('v2.weather.off')],
  ] as const;
  // setWeather finds these buttons by data-wx and moves the pressed state itself, so the values
  // must stay "on" and "off".
  const act = (value: 'on' | 'off') =>
    html`data-wx="${value as Markup}" ${press('setWeather', value === 'on')}`;
  return settingsField(title, seg(values, weatherOn() ? 'on' : 'off', act, title), t('v2.weather.note'));
}
