// What a session holds shut, in Settings.
export default {
  iosFocusNote:
    'The two Tolvek shortcuts switch a Focus on when a session starts, and off when it pauses or ends. They are in Settings, under Devices.',
  needsPermissions:
    'Tolvek can’t hold your apps shut yet: this phone hasn’t allowed it. Permissions shows what is missing.',
  onComputers: 'A computer with the Tolvek program holds these shut, in every browser.',
  partNote:
    'With something after the slash, as in youtube.com/shorts, that part of a site is held shut and the rest stays open.',
  ready: 'Ready. The apps you chose stay shut while a session runs.',
} as const;
