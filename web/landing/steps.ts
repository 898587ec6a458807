// A card that goes from one step to the next. Everything it can show stands in it from the start.

export interface Card {
  /** The one button of this name that can be pressed now, or the part of this kind. */
  part(selector: string): HTMLElement;
  show(step: string): void;
}

export function cardOf(card: HTMLElement): Card {
  const part = (selector: string) => card.querySelector(selector) as HTMLElement;
  return {
    part,
    show(step) {
      const pressed = card.contains(document.activeElement);
      for (const each of card.querySelectorAll<HTMLElement>('[data-in]'))
        each.hidden = !each.dataset['in']?.split(' ').includes(step);
      const status = part('[role="status"]');
      status.textContent = status.dataset[step] ?? '';
      // A button that went away must not take the keyboard's place with it.
      if (pressed && !document.activeElement?.checkVisibility())
        [...card.querySelectorAll('button')]
          .filter((button) => button.checkVisibility())
          .at(-1)
          ?.focus();
    },
  };
}

/** Calls what the pressed button is named after. */
export function onAct(card: HTMLElement, acts: Readonly<Record<string, () => void>>): void {
  card.addEventListener('click', ({ target }) => {
    const name = (target as Element).closest<HTMLElement>('[data-act]')?.dataset['act'] ?? '';
    if (Object.hasOwn(acts, name)) acts[name]?.();
  });
}
