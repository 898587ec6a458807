// The server: asked by strangers, and on its bad days with three devices on it.
import { again } from './state.ts';

export const fuzz = again(['server/strangers.process', 'web/app/core/sync/outages.process'], 5, 0);
