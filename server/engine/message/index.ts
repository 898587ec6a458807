// A told message: the functions the engine offers under "message.".
//
// How a message is read:
// 1. The context tells what stands in the plan. `told.ts` hears what each piece of the message wants (`heard/heard.ts`);
//    `which.ts` finds the things that a piece is about, `clause.ts` its days, hours and lengths, and `meant.ts` says what
//    becomes of them. `asked.ts` has the questions and wishes about a whole day.
// 2. New work is read by `parse.ts`, which puts some ways to say it more plainly and goes through the clauses
//    (`intent/split.ts`): `requests.ts` knows small talk and wishes for advice, `changes.ts` orders about the day itself,
//    the shopping list, names and links.
// 3. Everything else is new work (`work.ts`), perhaps with a list to buy or to tick off (`lists.ts`). `gathered.ts`
//    puts together what belongs to one thing. Without a plan, `talk.ts` tells work from what is only said.
// 4. `questions.ts` finds what is unclear and takes the answers, and `operations.ts` says what is to be done.
// A language model that read the message points at its words; `model.ts` reads those the same way.

import { matchTarget } from './match.ts';
import { fromModel } from './model.ts';
import { operations, summary } from './operations.ts';
import { fromParse } from './parse.ts';
import { answer, check, decide } from './questions.ts';

export const message = { fromParse, fromModel, check, decide, answer, operations, summary, matchTarget };
