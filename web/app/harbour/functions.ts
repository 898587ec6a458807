// What the harbour offers by name.
export { moveHome } from './home-card.ts';
export { harbourAmbience } from './plate.ts';
export { harbourWeather, refreshWeather, repaintSky, setWeather, startWeather } from './weather.ts';
export { weatherFieldHTML } from './weather-field.ts';
