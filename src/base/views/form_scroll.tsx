import { type RefObject, useEffect, useRef } from 'react';
import { ScrollView, type ScrollViewProps, TextInput } from 'react-native';
import { pointSize } from '#/base/frame_size';
import { screen, w } from '#/base/screen';
import { useKeyboardHeight } from '#/base/views/keyboard_height';

/** In milliseconds: by then the keyboard is up and the page has made room for it. */
const COMING = 300;

interface FormScrollProps extends ScrollViewProps {
  ref?: RefObject<ScrollView | null>;
}

/** A `ScrollView` around text fields. Scrolls the focused one above the keyboard, as browsers do. */
export function FormScroll({ ref, ...rest }: FormScrollProps) {
  const own = useRef<ScrollView>(null);
  const scroll = ref ?? own;
  const offset = useRef(0);
  const keyboard = useKeyboardHeight();

  useEffect(() => {
    if (!keyboard) return;
    const timer = setTimeout(() => {
      scroll.current?.getNativeScrollRef()?.measureInWindow((_x, top, _width, length) => {
        const end = Math.min(top + length, (screen.height - keyboard) * pointSize());
        TextInput.State.currentlyFocusedInput()?.measureInWindow((_left, y, _across, height) => {
          const covered = (y + height - end) / pointSize() + w(12);
          if (covered > 0) scroll.current?.scrollTo({ y: offset.current + covered });
        });
      });
    }, COMING);
    return () => clearTimeout(timer);
  }, [keyboard, scroll]);

  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      {...rest}
      ref={scroll}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.y;
      }}
    />
  );
}
