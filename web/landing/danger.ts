// Somebody in danger writes it into whatever box is open. Before a page sends words anywhere, it asks here. What hears
// it knows many languages and is large, so it is fetched once somebody begins to write.
/** Only a script of this site. */
const own = {
  createScriptURL(address: string) {
    const { pathname, search } = new URL(address, location.origin);
    return pathname + search;
  },
};
const types = (globalThis as { trustedTypes?: { createPolicy(name: string, rules: typeof own): typeof own } })
  .trustedTypes;

let rule: typeof own | undefined;
let ear: Promise<void> | undefined;

/** `address` is where the page says that the script is. */
export function listen(address: string): Promise<void> {
  ear ??= new Promise<void>((done, failed) => {
    rule ??= types?.createPolicy('tolvek-scripts', own) ?? own;
    const script = document.createElement('script');
    script.src = rule.createScriptURL(address);
    script.onload = () => done();
    script.onerror = () => {
      ear = undefined;
      script.remove();
      failed(new Error('Not loaded'));
    };
    document.head.append(script);
  });
  return ear;
}

export async function inDanger(said: string, address: string): Promise<boolean> {
  await listen(address);
  return globalThis.TOLVEK_DANGER?.(said) ?? false;
}
