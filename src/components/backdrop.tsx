import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useBack } from '#/base/navigation';

interface BackdropProps {
  name: string;
  onClose: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** For something that is open over a page without being a route: a tap beside it and the back key close it. */
export function Backdrop({ name, onClose, style, children }: BackdropProps) {
  useBack(() => {
    onClose();
    return true;
  });
  return (
    <Pressable aria-label={name} onPress={onClose} style={[StyleSheet.absoluteFill, style]}>
      {children}
    </Pressable>
  );
}
