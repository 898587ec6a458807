// A meeting's link, and sharing it.
export default {
  call: 'A call',
  copied: 'Copied.',
  copy: 'Copy the link',
  invite: '{name}{when}: {link}',
  linkLabel: 'Meeting link',
  notLink: 'A link starts with https://',
  planAdd: 'Add a link',
  planDrop: 'Take the link away',
  planNote: 'Everybody on the plan sees it.',
  planOnly: 'The others couldn’t be given the link. Try again in a moment.',
  planShared: 'Everybody on the plan has the link.',
  share: 'Share',
} as const;
