// The public pages.
export default {
  footer: {
    beta: 'Beta',
    company: 'Company',
    contact: 'Contact',
    creator: 'Who built it',
    impressum: 'Impressum',
    language: 'Language',
    'legal-title': 'Legal',
    privacy: 'Privacy',
    terms: 'Terms',
  },
  hero: {
    'cta-start': 'Start free beta',
  },
  login: {
    form: {
      sub: 'Pick up exactly where you left off.',
      swap_register: 'New here? ',
      title: 'Welcome back',
    },
  },
  nav: {
    answers: 'Answers',
    open: 'Open Tolvek',
    signin: 'Sign in',
  },
} as const;
