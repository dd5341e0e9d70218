// Rows on a drum that turns behind a window, as in the wheels of iOS.

/** Diameter of the drum, in heights of the window. */
const DIAMETER = 1.07;
/** How many times closer the rows stand than their height asks for. */
const SQUEEZE = 1.45;
const PERSPECTIVE = 0.001;
/** Opacity of the rows next to the middle one. Others fade as they turn away. */
const ASIDE = 0.55;

export interface Drum {
  /** Rows to be seen on either side of the middle one. */
  reach: number;
  /** Distances from the middle, every half row, from above to below. The lists after it have a value for each. */
  steps: number[];
  y: number[];
  scaleX: number[];
  scaleY: number[];
  opacity: number[];
}

export function drum(height: number, rowHeight: number): Drum {
  const radius = (height * DIAMETER) / 2;
  const angle = ((rowHeight / height) * 2 * Math.asin(1 / DIAMETER)) / SQUEEZE;
  const reach = Math.ceil(Math.PI / 2 / angle);
  const steps = Array.from({ length: 4 * reach + 1 }, (_, i) => i / 2 - reach);
  const turns = steps.map((step) => Math.max(-Math.PI / 2, Math.min(Math.PI / 2, step * angle)));
  const sizes = turns.map((turn) => 1 / (1 + PERSPECTIVE * radius * (1 - Math.cos(turn))));
  return {
    reach,
    steps,
    y: turns.map((turn, i) => radius * Math.sin(turn) * (sizes[i] ?? 1)),
    scaleX: sizes,
    scaleY: turns.map((turn, i) => Math.cos(turn) * (sizes[i] ?? 1)),
    opacity: turns.map((turn) => (turn === 0 ? 1 : ASIDE * Math.cos(turn))),
  };
}
