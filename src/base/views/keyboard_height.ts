import { useEffect, useState } from 'react';
import { Keyboard, type KeyboardEvent } from 'react-native';
import { HIDE, heightOf, SHOW } from './keyboard_events';

/** The last event's metrics. On iPhones `Keyboard.metrics()` knows them only after the animation. */
let last = Keyboard.metrics();
Keyboard.addListener(SHOW, ({ endCoordinates }) => {
  last = endCoordinates;
});
Keyboard.addListener(HIDE, () => {
  last = undefined;
});

/** How much of the page's lower end lies under the keyboard, in points. The views that make room move along with it. */
export function useKeyboardHeight(): number {
  const [height, setHeight] = useState(() => (last ? heightOf(last) : 0));
  useEffect(() => {
    const take = (event: KeyboardEvent, now: number) => {
      Keyboard.scheduleLayoutAnimation(event);
      setHeight(now);
    };
    const listeners = [
      Keyboard.addListener(SHOW, (event) => take(event, heightOf(event.endCoordinates))),
      Keyboard.addListener(HIDE, (event) => take(event, 0)),
    ];
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, []);
  return height;
}

export const isKeyboardUp = () => !!last;
