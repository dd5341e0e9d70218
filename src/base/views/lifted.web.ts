/** After a long press, browsers send a click to whatever is below the finger or the mouse when it lifts. */
export function ignoreLift() {
  const stop = (click: Event) => click.stopPropagation();
  addEventListener('click', stop, true);
  addEventListener('pointerdown', () => removeEventListener('click', stop, true), { capture: true, once: true });
}
