// The way to a directory of helplines, where no checked number is known.
export default {
  findCountry: 'Helplines where you are',
  findAll: 'Helplines in every country',
} as const;
