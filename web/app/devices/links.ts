// An application that runs by itself keeps its own links inside it: a second window would hide where somebody was.
import { installedApp } from '../core/device-kind.ts';

const sameSite = (address: string): boolean =>
  URL.canParse(address, location.href) && new URL(address, location.href).origin === location.origin;

function linkClick(event: MouseEvent): void {
  if (event.defaultPrevented || event.button) return;
  if (event.metaKey || event.ctrlKey || event.shiftKey || event.altKey) return;
  const link = (event.target as Element | null)?.closest?.('a[href]');
  const address = link?.getAttribute('href');
  if (!link || !address || address.startsWith('#') || link.hasAttribute('download')) return;
  if (!sameSite(address) || !installedApp()) return;
  event.preventDefault();
  location.assign(new URL(address, location.href));
}

export const wireLinks = (): void => document.addEventListener('click', linkClick);
