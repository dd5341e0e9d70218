import { type ReactNode, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useBack } from '#/base/navigation';
import { Finger } from '#/base/tap_guard';

interface BackdropProps {
  name: string;
  onClose: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Lies around what is open over a page without being a route. A tap beside that closes it, as the back key does. */
export function Backdrop({ name, onClose, style, children }: BackdropProps) {
  const [finger] = useState(() => new Finger());
  useBack(() => {
    onClose();
    return true;
  });
  return (
    <Pressable
      aria-label={name}
      onPress={(event) => finger.isMeant(event) && onClose()}
      style={[StyleSheet.absoluteFill, style]}
    >
      {children}
    </Pressable>
  );
}
