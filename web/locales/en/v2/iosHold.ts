// An iPhone has held an app shut.
export default {
  held: '{app} stays closed until your session ends.',
  heldAny: 'That app stays closed until your session ends.',
} as const;
