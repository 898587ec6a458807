// The public pages.
export default {
  login: {
    form: {
      sub: 'Pick up exactly where you left off.',
      swap_register: 'New here? ',
      title: 'Welcome back',
    },
  },
  nav: {
    signin: 'Sign in',
  },
} as const;
