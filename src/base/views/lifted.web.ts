/** When a finger lifts that has held something, browsers tell whatever lies below it by then of a click. */
export function ignoreLift() {
  const stop = (click: Event) => click.stopPropagation();
  const end = () => setTimeout(() => removeEventListener('click', stop, true), 50);
  addEventListener('click', stop, true);
  addEventListener('touchend', end, { capture: true, once: true });
}
