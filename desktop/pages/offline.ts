// In place of the application when neither the site nor a copy of it can be had.
import { $, opened, type PageData, wordsIn } from './page.ts';

void opened<PageData>((data) => {
  const word = wordsIn(data);
  $('title').textContent = word('offTitle');
  $('body').textContent = word('offBody');
  $('retry').textContent = word('offRetry');
  const retry = () => void globalThis.page.act('retry');
  $('retry').addEventListener('click', retry);
  addEventListener('online', retry);
});
