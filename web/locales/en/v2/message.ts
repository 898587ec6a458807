// What Tell Tolvek says it did with a message.
export default {
  notFound: 'I found nothing called "{name}".',
} as const;
