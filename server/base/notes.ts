// What the server says to people by itself, also where no page of theirs is open. Whoever can bring it there sets `bring`.

export type Note = {
  /** Its words are `v2.push.<name>T` and `v2.push.<name>B`, in the language of whoever reads them. */
  name:
    | 'agreed'
    | 'ask'
    | 'began'
    | 'buddy'
    | 'chat'
    | 'check'
    | 'ended'
    | 'gone'
    | 'group'
    | 'linked'
    | 'moved'
    | 'notYet'
    | 'off'
    | 'plan'
    | 'sail'
    | 'sailing'
    | 'soon';
  /** A later one with the same tag takes its place. */
  tag: string;
  values: Record<string, string>;
  /** A moment that the words name as `when`, on the clock of whoever reads them. */
  when?: number;
  /** Somebody waits for it: it comes at night, too. */
  awaited?: true;
  /** Also to somebody with a page open, which says the others itself. */
  always?: true;
};

export class Notes {
  bring: ((account: number, note: Note) => void) | undefined;

  /** Only for what has been stored. */
  say(accounts: number | readonly number[], note: Note): void {
    for (const account of new Set([accounts].flat())) this.bring?.(account, note);
  }
}
