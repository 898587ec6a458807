// Functions of rooms that don't stand yet and are called already. A room takes its names out when it arrives.

/** Asked for by name and silent until their rooms exist. */
export interface Coming {
  /** Reminders are laid again after a change. */
  remindAll(): void;
  /** The open screen is drawn again. */
  render(): void;
  /** The state goes to the server. `leaving`: the page may be about to end. */
  pushCloud(options?: { leaving?: boolean }): void;
}
