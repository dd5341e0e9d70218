import type { ReactNode } from 'react';
import { View } from 'react-native';
import { scaled } from '#/base/screen';

interface LayerProps {
  left?: number;
  top?: number;
  right?: number;
  bottom?: number;
  width?: number;
  height?: number;
  /** Touches go through it, and through all that it holds. */
  untouchable?: boolean;
  children?: ReactNode;
}

/** An absolute layer, placed by its edges in design units. Touches on its empty parts reach what is below. */
export function Layer({ untouchable, children, ...edges }: LayerProps) {
  return (
    <View style={[{ position: 'absolute', pointerEvents: untouchable ? 'none' : 'box-none' }, scaled(edges)]}>
      {children}
    </View>
  );
}
