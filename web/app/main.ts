// The composition: what is wired to what, and the boot, step by step.
import { board } from './base/board.ts';
import { listen } from './base/events.ts';
import * as functions from './functions.ts';

Object.assign(board, functions);
listen(document);
