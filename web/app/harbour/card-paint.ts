// Paints a shared picture: the harbour as an image, then the words over it in the page's own type.
import { nodesOf } from '../frame/paint.ts';
import { cardShowsWhere } from './card-rows.ts';
import {
  type CardFormat,
  type CardLine,
  cardData,
  type Palette,
  type ShareCardSpec,
  shareCardSpec,
} from './card-spec.ts';
import { nowHeadline } from './lines.ts';
import { harbourScene } from './scene.ts';

/** The custom properties that the harbour paints with. */
const SHARE_TOKENS = [
  '--depth',
  '--water',
  '--hull',
  '--lamp',
  '--lamp-wash',
  '--signal',
  '--signal-mute',
  '--lamp-rose',
  '--lamp-green',
  '--paint-red',
  '--paint-ochre',
  '--card-top',
  '--card-bottom',
  '--card-tile',
  '--card-line',
  '--card-ice',
] as const;

/** Read off a live element in the harbour's scope: the colours are written down once, in the stylesheet. */
function harbourPalette(): Palette {
  // Custom properties can only be read computed from an element that is in the document. It is
  // hidden so that nothing shows, which doesn't keep the properties from resolving.
  const probe = document.createElement('div');
  probe.dataset['surface'] = 'harbour';
  probe.hidden = true;
  document.body.append(probe);
  // Computed styles are live, so all values must be copied out before the probe is removed. The
  // fonts are read from the root element, the colours from the harbour's scope.
  const [scope, page] = [getComputedStyle(probe), getComputedStyle(document.documentElement)];
  const palette: Palette = {};
  for (const name of SHARE_TOKENS) palette[name] = scope.getPropertyValue(name).trim();
  for (const name of ['--display', '--font-ui']) palette[name] = page.getPropertyValue(name).trim();
  probe.remove();
  return palette;
}

const harbour = (): SVGSVGElement | null =>
  nodesOf(harbourScene({ crop: 'hero', force: true, plainSky: !cardShowsWhere() })).querySelector('svg');

/** The harbour as a document of its own. An image sees no stylesheet, so every colour is written into it. */
function shareCardSVG(svg: SVGSVGElement, palette: Palette, w: number, h: number): string {
  // As an image the drawing has no page to take its size from, so the size it will be painted in
  // is written onto it.
  svg.setAttribute('width', String(w));
  svg.setAttribute('height', String(h));
  let text = new XMLSerializer().serializeToString(svg);
  // A colour that came back empty is skipped. If the drawing uses it, its `var(` stays in the text
  // and the check below fails the picture.
  for (const name of SHARE_TOKENS) if (palette[name]) text = text.replaceAll(`var(${name})`, palette[name]);
  // Never a picture with black patches.
  if (text.includes('var(--')) throw new Error('unresolved');
  return text;
}

async function shareLoadImage(svg: string): Promise<HTMLImageElement> {
  const image = new Image();
  // The encoding is needed: a bare `#` in the markup would end the data URL early.
  image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
  // Waits until the image can really be painted, and rejects if it can't be decoded, which fails
  // the whole card.
  await image.decode();
  return image;
}

/** The same colour, gone: a fade through "transparent" would pass through grey. */
export const clearOf = (colour: string): string =>
  /^oklch\(/.test(colour) ? colour.replace(/\s*(?:\/[^)]*)?\)$/, ' / 0)') : 'transparent';

type Canvas = CanvasRenderingContext2D;

/**
 * The rectangle is one pixel taller than the gradient, so that no seam is left where the next area
 * begins.
 */
function fade(c: Canvas, from: string, to: string, y: number, h: number, w: number): void {
  const gradient = c.createLinearGradient(0, y, 0, y + h);
  gradient.addColorStop(0, from);
  gradient.addColorStop(1, to);
  c.fillStyle = gradient;
  c.fillRect(0, y, w, h + 1);
}

function roundRect(c: Canvas, x: number, y: number, w: number, h: number, r: number): void {
  c.beginPath();
  // Where the canvas has no `roundRect`, the corners are simply square.
  if (c.roundRect) c.roundRect(x, y, w, h, r);
  else c.rect(x, y, w, h);
}

function cardShapes(c: Canvas, { mark, lamp, tiles, tile, line, bar }: ShareCardSpec): void {
  c.fillStyle = lamp;
  roundRect(c, mark.x - mark.r, mark.y - mark.r, 2 * mark.r, 2 * mark.r, 5);
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = line;
  for (const { x, y, w, h } of tiles) {
    c.fillStyle = tile;
    roundRect(c, x, y, w, h, 24);
    c.fill();
    c.stroke();
  }
  if (!bar) return;
  // The clip below rounds the ends of the coloured parts. Without the matching `restore`
  // everything painted later, the words included, would be cut to the bar.
  c.save();
  c.fillStyle = tile;
  roundRect(c, bar.x, bar.y, bar.w, bar.h, 9);
  c.fill();
  c.clip();
  let { x } = bar;
  for (const { frac, color } of bar.parts) {
    // Four pixels of each part become the gap after it: half of a bar of 936 is 468, painted 464
    // wide, and the next part begins 468 further on. A tiny share is held at 0 instead of turning
    // negative.
    const wide = Math.max(0, Math.round(bar.w * frac) - 4);
    c.fillStyle = color;
    c.fillRect(x, bar.y, wide, bar.h);
    x += wide + 4;
  }
  c.restore();
}

function words(c: Canvas, l: CardLine): void {
  const font = (weight: number, size: number) => {
    c.font = `${weight} ${size}px ${l.family}`;
  };
  const wide = (text: string) => c.measureText(text).width;
  c.fillStyle = l.color;
  c.textAlign = l.align;
  let { size } = l;
  if (l.figure) {
    const { num, unit } = l.figure;
    let { unitSize } = l.figure;
    // Measures number, gap and unit together. The font has to be switched between the two
    // measurements, as each has its own size and weight.
    const both = () => {
      font(400, unitSize);
      const of = wide(unit);
      font(l.weight, size);
      return wide(num) + 18 + of;
    };
    // The body works out the unit for the size that the loop steps to next, so the two shrink
    // together: from 172 the number goes to 168 and the unit to 54.
    for (; size > l.min && both() > l.maxW; size -= 4) unitSize = Math.max(24, Math.round((size - 4) * 0.32));
    // Set again because the loop can stop at the smallest size without measuring, and the font
    // would then still be that of the step before.
    font(l.weight, size);
    c.fillText(num, l.x, l.y);
    // The unit starts where the number really ends, measured in the font just painted, with the
    // same gap of 18 that `both` counted.
    const after = l.x + wide(num) + 18;
    font(400, unitSize);
    c.fillText(unit, after, l.y);
    return;
  }
  font(l.weight, size);
  while (size > l.min && wide(l.text) > l.maxW) {
    size -= 2;
    font(l.weight, size);
  }
  c.fillText(l.text, l.x, l.y);
  if (!l.dot) return;
  c.fillStyle = l.dot;
  c.beginPath();
  // The dot sits to the left of the text and a little above its baseline, so the text needs room
  // before it; the specification indents such lines by 30.
  c.arc(l.x - 18, l.y - 10, 8, 0, 2 * Math.PI);
  c.fill();
}

/** Fails when there can be no whole picture; the share is then a sentence. */
export async function renderShareCard(format: CardFormat): Promise<Blob> {
  const palette = harbourPalette();
  const svg = harbour();
  if (!svg) throw new Error('unresolved');
  const view = svg.getAttribute('viewBox')?.split(' ').map(Number) ?? [];
  // The third and fourth numbers of the `viewBox` are width and height. A missing or unusable one
  // gives 0 or no number, and the fixed ratio steps in.
  const aspect = (view[3] ?? 0) / (view[2] ?? 0) || 224 / 380;
  const headline = nodesOf(nowHeadline()).textContent ?? '';
  const spec = shareCardSpec(format, palette, cardData(headline), aspect);
  const { w, h, ground, sea, glow, picH, fadeH, lines } = spec;
  // The order is forced: the ratio gives the height of the picture through the specification, and
  // only then can the drawing be sized and loaded.
  const image = await shareLoadImage(shareCardSVG(svg, palette, w, picH));
  // A canvas doesn't wait for fonts; text painted too early would come out in a fallback face.
  // Each line's own text is passed so that the parts of the font which hold its characters are
  // fetched.
  const faces = lines.map((l) => document.fonts?.load(`${l.weight} ${l.size}px ${l.family}`, l.text));
  // A font that fails to load doesn't stop the card; the line is then painted in whatever face is
  // there.
  await Promise.allSettled(faces);

  const surface = document.createElement('canvas');
  surface.width = w;
  surface.height = h;
  const c = surface.getContext('2d');
  if (!c) throw new Error('canvas');
  // From here on each step paints over the last: ground, the fade towards the sea, the picture, a
  // fade that hides its lower edge, the light, then shapes and words.
  c.fillStyle = ground;
  c.fillRect(0, 0, w, h);
  fade(c, ground, sea, picH, h - picH, w);
  c.drawImage(image, 0, 0, w, picH);
  fade(c, clearOf(ground), ground, picH - fadeH, fadeH, w);
  // Skipped when there is no colour for it, as a gradient refuses an empty one. The light is
  // centred a quarter across and 160 below the picture, and is filled from 200 above its edge so
  // that it spills into the harbour.
  if (glow) {
    const light = c.createRadialGradient(0.25 * w, picH + 160, 0, 0.25 * w, picH + 160, 0.7 * w);
    light.addColorStop(0, glow);
    light.addColorStop(1, clearOf(glow));
    c.fillStyle = light;
    c.fillRect(0, picH - 200, w, h - picH + 200);
  }
  cardShapes(c, spec);
  for (const line of lines) words(c, line);
  // `toBlob` reports a failure by handing over null, which is turned into a rejection here.
  return new Promise((done, fail) =>
    surface.toBlob((blob) => (blob ? done(blob) : fail(new Error('blob'))), 'image/png'),
  );
}
