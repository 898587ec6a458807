// The steps for the device in somebody's hand. An address can name another device, or one of its steps.

const DEVICES = ['windows', 'mac', 'linux', 'android', 'ios'] as const;
type Device = (typeof DEVICES)[number];

export function guess({ userAgent, platform, maxTouchPoints }: Navigator): Device {
  // A tablet of theirs presents itself as a Mac, which has no touch.
  if (/iPad|iPhone|iPod/.test(userAgent) || (platform === 'MacIntel' && maxTouchPoints > 1)) return 'ios';
  if (/Android/i.test(userAgent)) return 'android';
  if (/Mac/.test(userAgent)) return 'mac';
  return /Linux|X11|CrOS/.test(userAgent) ? 'linux' : 'windows';
}

function choose(device: Device): void {
  for (const id of DEVICES) document.getElementById(id)?.toggleAttribute('hidden', id !== device);
  for (const button of document.querySelectorAll<HTMLElement>('.vpick-b')) {
    const on = button.dataset['pick'] === device;
    button.ariaPressed = String(on);
    button.classList.toggle('on', on);
  }
}

/** What the address names, or nothing when it can't be read or names nothing here. */
function named(): Element | null {
  try {
    return document.getElementById(decodeURIComponent(location.hash.slice(1)));
  } catch {
    return null;
  }
}

function follow(): void {
  const step = named();
  const section = step?.closest('section');
  choose(DEVICES.find((id) => id === section?.id) ?? guess(navigator));
  if (section) step?.scrollIntoView();
}

const picker = document.getElementById('vpick');
if (picker) {
  picker.hidden = false;
  picker.addEventListener('click', ({ target }) => {
    const button = (target as Element).closest<HTMLElement>('.vpick-b');
    const device = DEVICES.find((id) => id === button?.dataset['pick']);
    if (!device) return;
    choose(device);
    history.replaceState(history.state, '', `#${device}`);
  });
  follow();
  addEventListener('hashchange', follow);
}
