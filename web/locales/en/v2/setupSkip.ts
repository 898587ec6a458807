// What still works on a device that nobody set up.
export default {
  desktop: 'Sessions, planning and reminders in this window work as they are.',
  phone: 'Sessions and planning work as they are.',
  where: 'Whenever you like, it is in Settings, under {pane}.',
} as const;
