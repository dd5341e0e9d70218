/** After a long press, browsers send a click to whatever is below the finger when it lifts. */
export function ignoreLift() {
  const stop = (click: Event) => click.stopPropagation();
  const end = () => setTimeout(() => removeEventListener('click', stop, true), 50);
  addEventListener('click', stop, true);
  addEventListener('touchend', end, { capture: true, once: true });
}
