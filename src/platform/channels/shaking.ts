const STRONG = 2.5;
const PAUSE = 1500;

/** Takes measured accelerations and tells one shake at a time. `rest` is what a phone at rest measures. */
export function shaking(rest: number, listener: () => void) {
  let last = 0;
  return (x: number, y: number, z: number) => {
    if (Math.hypot(x, y, z) / rest < STRONG || Date.now() - last < PAUSE) return;
    last = Date.now();
    listener();
  };
}
