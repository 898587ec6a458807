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
let ear: Promise<unknown> | undefined;

function load(address: string): Promise<void> {
  return new Promise((done, failed) => {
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
}

/** The form says where the script is, and what it hears by. */
export function listen({ dataset: { rest = '', ear: weights = '' } }: HTMLElement): Promise<unknown> {
  ear ??= Promise.all([load(rest), load(weights)]);
  return ear;
}

export async function inDanger(said: string, form: HTMLElement): Promise<boolean> {
  await listen(form);
  return globalThis.TOLVEK_DANGER?.(said) ?? false;
}
