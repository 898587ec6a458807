// A told message: the functions the engine offers under "message.".
//
// How a message is read:
// 1. `parse.ts` sorts its sentences: `requests.ts` knows small talk and wishes for advice from work.
// 2. What is left is divided into clauses (`intent/split.ts`). `changes.ts` says whether one changes what is in the plan
//    already; everything else is new work (`work.ts`), perhaps with a list to buy or to tick off (`lists.ts`).
// 3. `questions.ts` finds what is unclear and takes the answers, and `operations.ts` says what is to be done.
// A language model that read the message points at its words; `model.ts` reads those the same way.

import { matchTarget } from './match.ts';
import { fromModel } from './model.ts';
import { operations, summary } from './operations.ts';
import { fromParse } from './parse.ts';
import { answer, check, decide } from './questions.ts';

export const message = { fromParse, fromModel, check, decide, answer, operations, summary, matchTarget };
