// What danger is heard by, in a file of its own: it is large and changes only when it is learned anew, so that a browser
// keeps it over new builds. Whoever listens finds it here (`server/base/crisis-weigh.ts`).
import { WEIGHTS } from './weights.ts';

(globalThis as { TOLVEK_EAR?: string }).TOLVEK_EAR = WEIGHTS;
