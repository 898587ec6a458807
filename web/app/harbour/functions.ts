// What the harbour offers by name.
export { applyTex, applyTheme } from '../rewards/themes.ts';
export {
  arrangeDrag,
  arrangeMirror,
  arrangeMove,
  arrangeReset,
  arrangeShow,
  openArrange,
} from './arrange.ts';
export { sendShareCard, shareHarbour, shareProgress, shareStory, toggleCardRow } from './card-sheet.ts';
export { homeHTML, moveHome } from './home-card.ts';
export { setSceneryMoving } from './moving.ts';
export { renderRoom } from './room.ts';
export { buy, equip, openShop, shopShow } from './shop.ts';
export { progressHarbourHTML } from './thumb.ts';
export { refreshWeather, setWeather, startWeather } from './weather.ts';
export { weatherFieldHTML } from './weather-field.ts';
