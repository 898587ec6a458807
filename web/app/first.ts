// What the first screen asks for by name. It is drawn before the other rooms are there, so each line here, with all
// that its file imports, makes everybody's first glance slower. A card that isn't listed comes a moment later.

export { emailNagHTML } from './account/bar.ts';
export { paintDemoBar } from './demo/bar.ts';
// Help in a crisis opens whatever else is missing.
export { openSOS, setSOSCountry } from './frame/help-sheet.ts';
export { offlineBanner } from './frame/net.ts';
export { render, requestRender } from './frame/render.ts';
export { closeOverlay } from './frame/sheets.ts';
export { renderNow } from './now/screen.ts';
export { nowEdgeHTML } from './session/edge.ts';
export { renderTasks } from './tasks/screen.ts';
export { rescueBannerHTML, rescueRegionHTML } from './tell/rescue-card.ts';
export { calmButtonHTML, calmLineHTML, paintCalm } from './wellbeing/calm.ts';
export { wellbeingBannerHTML } from './wellbeing/line.ts';
export { wbDueHTML, wbHoldHTML } from './wellbeing/meals.ts';
