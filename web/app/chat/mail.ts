// Everything that others have to say arrives the same way: notices, messages, and who asks how it is going.
import { token } from '../core/device.ts';
import { chatOn } from '../core/flags.ts';
import { api } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { boxOpen, paintBox } from './box.ts';
import { loadSessCheck } from './checks.ts';
import { comeUp } from './coming-up.ts';
import { loadChat, paintMailDot } from './load.ts';
import { takeNotices } from './notices.ts';

export async function loadMail(): Promise<void> {
  if (!token() || offline()) return;
  try {
    takeNotices(await api('/api/announcements'));
  } catch {
    return;
  }
  paintMailDot();
  if (chatOn()) {
    await loadChat();
    await loadSessCheck().catch(() => undefined);
  } else if (boxOpen()) paintBox();
  comeUp();
}
