// What somebody does with their hands. A film does it slowly enough to be followed, a journey at once.
import type { Locator, Page } from 'playwright-core';

export interface Hand {
  page: Page;
  /** Points at something. */
  to(what: Locator): Promise<void>;
  press(what: Locator): Promise<void>;
  write(field: Locator, text: string): Promise<void>;
  /** Brings something to the middle of the window. */
  show(what: Locator): Promise<void>;
  rest(ms?: number): Promise<void>;
  /** Lets minutes go by, so that one sees them go. */
  passes(minutes: number): Promise<void>;
}

/** What is done while each line of a step is read, by the step's id. */
export type Steps<H extends Hand = Hand> = Readonly<Record<string, readonly ((hand: H) => Promise<void>)[]>>;

export const button = ({ page }: Hand, name: string | RegExp): Locator =>
  page.getByRole('button', { name, exact: true }).first();
