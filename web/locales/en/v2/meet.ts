// A meeting's link, and sharing it.
export default {
  call: 'A call',
  copied: 'Copied.',
  copy: 'Copy the link',
  invite: '{name}{when}: {link}',
  linkLabel: 'Meeting link',
  notLink: 'A link starts with https://',
  share: 'Share',
} as const;
