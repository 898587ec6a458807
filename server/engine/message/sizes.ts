// How long something takes that is in the plan already.

import { Place } from '../intent/line.ts';
import { length } from '../intent/values.ts';
import { attends, change, EDIT, isKnown, isPlanned, type Reader, thingIn, way } from './things.ts';

const SITTINGS = '(?:sittings?|sessions?|blocks?|chunks?)';
const MEALS = /^(?:dinner|lunch|breakfast|tea|coffee|food|cake|bread|pancakes)$/;
export const SIZES: readonly Reader[] = [
  // "the stats project is 5 hours in sittings of 50 minutes", "actually the report is 3 hours"
  way(
    '(?<thing>{x}) (?:only |just )?(?:(?<should>(?:should|will) (?:only )?be)|is|are|takes|needs|(?:will|should) (?:probably |only )?(?:take|need))(?: (?:about|around|more like|actually|now|really|probably))* (?<size>{size}.+)',
    (c, { parts, said }) => {
      const p = new Place(c.line, parts['size']![0]);
      const total = length(p);
      const thing = thingIn(c, parts['thing']!);
      if (!total) return null;
      if (said['should']) return change('changeDuration', thing, { duration: total });
      const parted = p.eat(`(?:(?:in|as) )?${SITTINGS} of|in(?= .* ${SITTINGS})`);
      const sitting = parted ? length(p) : null;
      const known = /^(?:the|my) /.test(c.s) && isPlanned(c);
      if (!sitting && !known && !/\b(?:actually|now|longer|more like)\b|\bnot \d/.test(c.s)) return null;
      if (/ \d+ more /.test(c.s)) return EDIT; // to what is left, not in all
      if (!sitting && attends(c) && !isPlanned(c))
        return change('changeDuration', thing, { duration: total });
      return change('resize', thing, { total, ...(sitting && { sitting }) });
    },
  ),
  // "shorten the study block to 30 minutes", "make the essay 2 hours"
  way(
    '(?:(?<sure>shorten|extend|lengthen)|cut|make|set|reduce|trim|change|(?:only )?give) (?<thing>{x})(?: down)?(?: (?<join>to|by|for|in))? (?<size>{size}.+)',
    (c, { parts, said }) => {
      const p = new Place(c.line, parts['size']![0]);
      const duration = length(p);
      const thing = thingIn(c, parts['thing']!);
      const known = said['sure'] || /^(?:only )?\w+ (?:the|my) /.test(c.s) || isKnown(c, 1);
      if (!duration || (p.i < c.t.length && !p.eat('(?:long|instead|only|now|max|today|tonight)(?= $)')))
        return null;
      if (!thing.name) return EDIT; // "make that 2 hours"
      if (/for|in/.test(said['join'] ?? '') || !known || MEALS.test(thing.name)) return null;
      return said['join'] === 'by' ? EDIT : change('changeDuration', thing, { duration });
    },
  ),
];
