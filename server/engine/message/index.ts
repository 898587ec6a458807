// A told message: the functions the engine offers under "message.".
//
// How a message is read:
// 1. The context tells what stands in the plan. What is said of it is taken out first, clause by clause (`known.ts`):
//    `known-names.ts` finds what is named, `clause.ts` the sense of the words around it, `asked.ts` the questions.
// 2. `parse.ts` sorts the sentences that are left: `requests.ts` knows small talk and wishes for advice from work.
// 3. They are divided into clauses (`intent/split.ts`). `changes.ts` says whether one changes the days themselves or a
//    list; everything else is new work (`work.ts`), perhaps with a list to buy or to tick off (`lists.ts`), or, if it
//    is neither, words that stay with the person (`talk.ts`).
// 4. `questions.ts` finds what is unclear and takes the answers, and `operations.ts` says what is to be done.
// A language model that read the message points at its words; `model.ts` reads those the same way.

import { matchTarget } from './match.ts';
import { fromModel } from './model.ts';
import { operations, summary } from './operations.ts';
import { fromParse } from './parse.ts';
import { answer, check, decide } from './questions.ts';

export const message = { fromParse, fromModel, check, decide, answer, operations, summary, matchTarget };
