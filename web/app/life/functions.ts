// What the four places offer by name.
export { lifeHTML } from './block.ts';
export { lifeBuy, lifeWear, lifeZoneShopHTML, texShopHTML, texWear } from './shop.ts';
export { floodCollect } from './tide.ts';
