// What Tell Tolvek says it did with a message.
export default {
  movePast: '{day} has passed.',
  notFound: 'I found nothing called "{name}".',
} as const;
