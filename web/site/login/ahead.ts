// While somebody types, the application's files come: whoever signs in then hardly waits.

const saving = (): boolean =>
  (navigator as { connection?: { saveData?: boolean } }).connection?.saveData === true;

/** After everything of this page's own. The addresses are those that the application's page will ask for. */
export function fetchAhead(): void {
  if (saving()) return;
  const bring = async () => {
    const answer = await fetch('/app');
    if (!answer.ok) return;
    const named = (await answer.text()).matchAll(/(?:src|href|data-rest)="(\/[\w/.-]+\?v=\w+)"/g);
    for (const [, address] of named) {
      const link = document.createElement('link');
      link.rel = 'prefetch';
      link.href = address as string;
      document.head.append(link);
    }
  };
  // Without a network there is nothing to gain.
  const quietly = () => void bring().catch(() => undefined);
  if (document.readyState === 'complete') quietly();
  else addEventListener('load', quietly, { once: true });
}
