/**
 * A pane's heading and a plain yes to go with it.
 */
export default {
  pane: 'Planning and wellbeing',
  yes: 'Yes',
} as const;
