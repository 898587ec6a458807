// Sittings of a rhythm whose day has gone by: today as well, or let go.
import { counted } from '../../counted.ts';

export default {
  body: counted(
    'It can be on today as well, or you let it go. The days ahead stay as they are.',
    'They can be on today as well, or you let them go. The days ahead stay as they are.',
  ),
  drop: counted('Let it go', 'Let them go'),
  dropped: 'Let go. The rest stays.',
  keep: counted('Do it today as well', 'Do them today as well'),
  kept: counted('It is on today now.', 'They are on today now.'),
  title: counted('One sitting from earlier is still open', '{count} sittings from earlier are still open'),
} as const;
