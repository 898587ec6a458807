// What the harbour offers by name.
export { harbourAmbience } from './plate.ts';
export { harbourWeather, refreshWeather, repaintSky, setWeather, startWeather } from './weather.ts';
export { weatherFieldHTML } from './weather-field.ts';
