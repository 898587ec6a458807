// Functions of rooms that don't stand yet and are called already. A room takes its names out when it arrives.

/** Asked for by name and silent until their rooms exist. */
export interface Coming {
  /** Reminders are laid again after a change. */
  remindAll(): void;
}
