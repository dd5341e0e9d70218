import { useEffect, useState } from 'react';
import { Keyboard, type KeyboardEvent, Platform } from 'react-native';

const [SHOW, HIDE] =
  Platform.OS === 'ios'
    ? (['keyboardWillShow', 'keyboardWillHide'] as const)
    : (['keyboardDidShow', 'keyboardDidHide'] as const);

/** How much of the page's lower end lies under the keyboard, in points. The views that make room move along with it. */
export function useKeyboardHeight(): number {
  const [height, setHeight] = useState(() => Keyboard.metrics()?.height ?? 0);
  useEffect(() => {
    const take = (event: KeyboardEvent, now: number) => {
      Keyboard.scheduleLayoutAnimation(event);
      setHeight(now);
    };
    const listeners = [
      Keyboard.addListener(SHOW, (event) => take(event, event.endCoordinates.height)),
      Keyboard.addListener(HIDE, (event) => take(event, 0)),
    ];
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, []);
  return height;
}

export const isKeyboardUp = () => Keyboard.isVisible();
