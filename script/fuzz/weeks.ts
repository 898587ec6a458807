// Weeks of one person on three devices, through the rooms themselves.
import { again } from './state.ts';

export const fuzz = again(['web/app/weeks.process'], 20, 0);
