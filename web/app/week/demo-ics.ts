// The demonstration's own calendar file. A file picker would stop the walkthrough, and a visitor has nothing to pick.
import { nextWeekday } from '../base/days.ts';
import { t } from '../base/words.ts';
import { icsText } from './written.ts';

export const demoIcs = (): string =>
  icsText(t('v2.demo.icsCal'), [
    {
      uid: 'demo-lecture',
      name: t('v2.demo.icsLecture'),
      day: nextWeekday(1),
      start: '10:00',
      end: '11:30',
      weekly: 'COUNT=12',
    },
    {
      uid: 'demo-lab',
      name: t('v2.demo.icsLab'),
      day: nextWeekday(3),
      start: '14:00',
      end: '16:00',
      weekly: 'COUNT=12',
    },
  ]);
