// A told message: the functions the engine offers under "message.".

import { matchTarget } from './match.ts';
import { fromModel } from './model.ts';
import { operations, summary } from './operations.ts';
import { fromParse } from './parse.ts';
import { answer, check, decide } from './questions.ts';

export const message = { fromParse, fromModel, check, decide, answer, operations, summary, matchTarget };
