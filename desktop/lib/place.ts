// Where the widget stands: where the person left it, as long as there is still a screen.
import type { Area } from '../host.ts';

const GRIP = 40;
const EDGE = 24;

export function widgetPlace(
  saved: { x?: number | undefined; y?: number | undefined },
  { width, height: _ }: { width: number; height: number },
  screens: readonly Area[],
): { x?: number | undefined; y?: number | undefined } {
  const { x, y } = saved;
  const [main] = screens;
  if (!main) return saved;
  const held =
    x !== undefined &&
    y !== undefined &&
    screens.some(
      (area) =>
        x + width - GRIP > area.x &&
        x + GRIP < area.x + area.width &&
        y >= area.y - 10 &&
        y + GRIP < area.y + area.height,
    );
  return held ? { x, y } : { x: main.x + main.width - width - EDGE, y: main.y + EDGE };
}
