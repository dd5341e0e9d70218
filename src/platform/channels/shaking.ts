/** Times what a phone at rest measures. */
const STRONG = 2.5;
/** Milliseconds between two shakes. */
const PAUSE = 1500;

/** Gets measured accelerations and calls `listener` for each shake. `rest` is the value of a phone at rest. */
export function shaking(rest: number, listener: () => void) {
  let last = 0;
  return (x: number, y: number, z: number) => {
    if (Math.hypot(x, y, z) / rest < STRONG || Date.now() - last < PAUSE) return;
    last = Date.now();
    listener();
  };
}
