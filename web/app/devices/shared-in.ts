// What another app on the phone shares into this one. A browser puts it into the address instead.
import { ask, inTime, plug } from '../core/host.ts';
import { openShared } from '../tasks/share-in.ts';

const open = (shared: unknown): void => {
  const { subject, text } = Object(shared) as Record<string, unknown>;
  openShared([subject, text].map((piece) => (typeof piece === 'string' ? piece : null)));
};

/** It hears first and takes then, so that nothing falls between. */
export async function hearShared(): Promise<void> {
  if (!plug('TolvekShare')) return;
  void ask('TolvekShare', 'addListener', 'shared', open);
  open(await inTime(ask('TolvekShare', 'take')));
}
