import { useSyncExternalStore } from 'react';

const viewport = globalThis.visualViewport;

function subscribe(change: () => void) {
  viewport?.addEventListener('resize', change);
  return () => viewport?.removeEventListener('resize', change);
}

/** What a phone's browser leaves free below the page while its keyboard is open. */
const height = () => (viewport && viewport.scale === 1 ? Math.round(window.innerHeight - viewport.height) : 0);

/** How much of the page's lower end lies under the keyboard, in points. */
export function useKeyboardHeight(): number {
  return useSyncExternalStore(subscribe, height, () => 0);
}

/** Browsers don't tell, and computers show no keyboard at all. */
export const isKeyboardUp = () => true;
