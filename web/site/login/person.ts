// The check that a person is asking. Without its site key none is drawn, and the server asks for none.

interface Widget {
  getResponse(): string | undefined;
  reset(): void;
}
const widget = () => (globalThis as { turnstile?: Widget }).turnstile;

/** The check's answer; empty without one. */
export function tsToken(): string {
  try {
    return widget()?.getResponse() ?? '';
  } catch {
    return '';
  }
}

/** Each answer counts once. */
export function tsReset(): void {
  try {
    widget()?.reset();
  } catch {
    // The server says that the answer is missing.
  }
}

interface AddressRule {
  createScriptURL(address: string): string;
}
declare const trustedTypes: { createPolicy(name: string, rule: AddressRule): AddressRule } | undefined;

export function placeCheck(before: HTMLElement): void {
  const key = globalThis.TOLVEK_TURNSTILE_KEY;
  const address = globalThis.TOLVEK_TURNSTILE_SRC;
  if (!key || !address) return;
  const place = document.createElement('div');
  place.className = 'cf-turnstile';
  Object.assign(place.dataset, { sitekey: key, size: 'flexible', appearance: 'always' });
  before.before(place);
  const own: AddressRule = { createScriptURL: (s) => s };
  const rule = typeof trustedTypes === 'undefined' ? own : trustedTypes.createPolicy('tolvek-scripts', own);
  const script = document.createElement('script');
  script.async = true;
  script.src = rule.createScriptURL(address);
  document.head.append(script);
}
