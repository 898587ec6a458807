// Waking days, answers to wellbeing questions, medicines and the cycle calendar.

import type { ClockTime, Day, Instant } from '../plain.ts';

export interface WakingDay {
  date: Day;
  wokeAt: Instant | null;
  sleptAt: Instant | null;
}

export interface EnergyAnswer {
  at: Instant;
  level: 'high' | 'okay' | 'low';
}

export interface WellbeingSettings {
  mode?: 'standard' | 'balanced' | 'priority';
  bedtime?: ClockTime | null;
  wake?: ClockTime | null;
  sleepH?: number;
  irregular?: boolean;
  meals?: boolean;
  askWake?: boolean;
  askMeal?: boolean;
  askEnergy?: boolean;
  askBed?: boolean;
  mealWin?: Record<string, number>;
  mealLink?: Record<string, string>;
  move?: { on?: boolean; at?: ClockTime; mins?: number };
  water?: { on?: boolean; every?: number };
  notify?: boolean;
}

export interface MedRecord {
  id: string;
  name: string;
  dose?: string;
  times?: ClockTime[];
  freq?: 'daily' | 'days' | 'every';
  days?: number[];
  every?: number;
  from?: Day | '';
  until?: Day | '';
  note?: string;
  remind?: boolean;
  snooze?: number;
  created?: Day;
  count?: number | '';
  perDose?: number;
  refillAt?: number;
  editedAt?: Instant;
  backAt?: Instant;
}

export interface DoseAnswer {
  s: 'taken' | 'skipped' | 'snoozed';
  at: Instant;
  until?: Instant;
}

export interface CycleRecord {
  on: boolean;
  consentAt?: Instant;
  starts?: Day[];
  ends?: Record<Day, Day>;
  open?: Day;
  flow?: Record<Day, 1 | 2 | 3>;
  sym?: Record<Day, string[]>;
  notes?: Record<Day, string>;
  len?: number;
  dur?: number;
  remind?: boolean;
  plan?: boolean;
}

export interface HealthConsentRecord {
  granted: boolean;
  /** The wording that was answered. */
  v: string;
  at: Instant;
  sent: boolean;
}
