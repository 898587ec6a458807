// A fresh week with the names that stand in it. It is a script of its own as well, ahead of the application's on the page
// at /demo: there the week stands at the first painting, and nobody else has to fetch it.
import { seedLang, seedNames } from './names.ts';
import { demoSeed } from './week.ts';

function freshWeek(): object {
  const week = demoSeed();
  return { ...week, flags: { demoSeed: { lang: seedLang(), names: seedNames(week) } } };
}

globalThis.TOLVEK_WEEK = freshWeek;
