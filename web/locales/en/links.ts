// The application's links to the legal and about pages.
export default {
  about: 'About',
  creator: 'Creator',
  impressum: 'Impressum',
  privacy: 'Privacy',
  terms: 'Terms',
} as const;
