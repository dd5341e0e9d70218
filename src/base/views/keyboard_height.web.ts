import { useSyncExternalStore } from 'react';
import { Finger } from '#/base/tap_guard';
import { useChange } from '#/base/use_change';

const viewport = globalThis.visualViewport;

function subscribe(change: () => void) {
  viewport?.addEventListener('resize', change);
  return () => viewport?.removeEventListener('resize', change);
}

/** What a phone's browser leaves free below the page while its keyboard is open. */
const height = () => (viewport && viewport.scale === 1 ? Math.round(window.innerHeight - viewport.height) : 0);

/** How much of the page's lower end lies under the keyboard, in points. */
export function useKeyboardHeight(): number {
  const now = useSyncExternalStore(subscribe, height, () => 0);
  useChange(now, () => Finger.turn()); // what it lifts comes up under the finger
  return now;
}

/** Whoever has keys of his own sees none on the screen. */
export const isKeyboardUp = () => true;
