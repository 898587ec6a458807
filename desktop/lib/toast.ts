// A notification as Windows reads it: one that stays on the screen, also the locked one, until it is answered.

export interface Toast {
  scenario: 'alarm' | 'reminder';
  title: string;
  body: string;
  silent?: boolean;
  /** What the button says that opens the program. */
  open: string;
}

const MARKS: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&apos;',
};
export const esc = (text: string): string => text.replace(/[&<>"']/g, (mark) => MARKS[mark] as string);

const ALARM = '<audio src="ms-winsoundevent:Notification.Looping.Alarm" loop="true"/>';
const SILENT = '<audio silent="true"/>';

export function xml({ scenario, title, body, silent, open }: Toast): string {
  const text = (line: string) => `<text>${esc(line)}</text>`;
  const lines = text((title || 'Tolvek').slice(0, 200)) + (body ? text(body.slice(0, 400)) : '');
  const sound = scenario === 'alarm' ? ALARM : silent ? SILENT : '';
  // Without a button Windows takes the toast away after a few seconds.
  const buttons =
    `<action content="${esc(open || 'Open')}" arguments="open" activationType="foreground"/>` +
    '<action content="" arguments="dismiss" activationType="system"/>';
  return `<toast scenario="${scenario}" activationType="foreground" launch="open"><visual><binding template="ToastGeneric">${lines}</binding></visual>${sound}<actions>${buttons}</actions></toast>`;
}
