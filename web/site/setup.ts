// The steps for the device in somebody's hand, and the films of them where there are some. An address can name another
// device, or a step: its film then stands at that second.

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
  for (const id of DEVICES) {
    const section = document.getElementById(id);
    section?.toggleAttribute('hidden', id !== device);
    if (id !== device) section?.querySelector('video')?.pause();
  }
  for (const button of document.querySelectorAll<HTMLElement>('.vpick-b')) {
    const on = button.dataset['pick'] === device;
    button.ariaPressed = String(on);
    button.classList.toggle('on', on);
  }
}

const deviceOf = (step: Element | null | undefined): Device | undefined =>
  DEVICES.find((id) => id === step?.closest('section')?.id);

/** What the address names, or nothing when it can't be read or names nothing here. */
function named(): Element | null {
  try {
    return document.getElementById(decodeURIComponent(location.hash.slice(1)));
  } catch {
    return null;
  }
}

const chapters = [...document.querySelectorAll<HTMLAnchorElement>('.chap')];
const startOf = (chapter: HTMLElement): number => Number(chapter.dataset['t']) || 0;
const filmOf = (chapter: HTMLElement) =>
  document.getElementById(chapter.dataset['video'] ?? '') as HTMLVideoElement | null;

function light(film: HTMLVideoElement, chapter: HTMLElement | undefined): void {
  for (const each of chapters) if (filmOf(each) === film) each.ariaCurrent = each === chapter ? 'true' : null;
}

/** A seek ends a little before the second that was asked for. */
const EARLY = 0.05;

function follow(film: HTMLVideoElement): void {
  const own = chapters.filter((each) => filmOf(each) === film);
  const now = () =>
    light(film, own.filter((each) => startOf(each) - EARLY <= film.currentTime).at(-1) ?? own[0]);
  film.addEventListener('timeupdate', now);
  film.addEventListener('seeked', now);
}

function seek(chapter: HTMLElement, play: boolean): void {
  const film = filmOf(chapter);
  if (!film) return;
  light(film, chapter);
  const go = () => {
    film.currentTime = startOf(chapter);
    if (play) void film.play().catch(() => {});
  };
  if (film.readyState >= HTMLMediaElement.HAVE_METADATA) go();
  else {
    film.addEventListener('loadedmetadata', go, { once: true });
    film.load();
  }
  const calm =
    document.documentElement.dataset['motion'] === 'still' ||
    matchMedia('(prefers-reduced-motion: reduce)').matches;
  const show = (behavior: ScrollBehavior) => film.scrollIntoView({ behavior, block: 'start' });
  show(play && !calm ? 'smooth' : 'instant');
  // By then the browser has gone to the step that the address names.
  if (!play && document.readyState !== 'complete')
    addEventListener('load', () => requestAnimationFrame(() => show('instant')), { once: true });
}

function open(): void {
  const step = named();
  const section = step?.closest('section');
  choose(deviceOf(step) ?? guess(navigator));
  const chapter = chapters.find((each) => each.hash === `#${step?.id}`);
  if (chapter) seek(chapter, false);
  else if (section) step?.scrollIntoView();
}

const picker = document.getElementById('vpick');
if (picker) {
  picker.hidden = false;
  picker.addEventListener('click', ({ target }) => {
    const button = (target as Element).closest<HTMLElement>('.vpick-b');
    const device = DEVICES.find((id) => id === button?.dataset['pick']);
    if (device) choose(device);
  });
  for (const film of document.querySelectorAll('video')) follow(film);
  for (const chapter of chapters)
    chapter.addEventListener('click', (event) => {
      if (event.ctrlKey || event.metaKey || event.shiftKey) return;
      event.preventDefault();
      const device = deviceOf(chapter);
      if (device) choose(device);
      history.replaceState(history.state, '', chapter.hash);
      seek(chapter, true);
    });
  open();
  addEventListener('hashchange', open);
}
