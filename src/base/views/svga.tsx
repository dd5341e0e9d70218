import type { ReactNode, Ref } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

export interface SvgaHandle {
  /** From the first frame. Resolves when a movie played once has ended or was stopped. */
  play(): Promise<void>;
  stop(): void;
}

export interface SvgaProps {
  /** A name of the app's ("images/loading.svga"), an address, or the file's bytes. */
  src: string | Uint8Array;
  once?: boolean;
  fit?: 'contain' | 'cover' | 'fill';
  onDone?: () => void;
  /** Per image key of the movie: the address of another picture, or what to draw in its place in a frame. */
  replace?: Record<string, string | ((frame: number) => ReactNode)>;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<SvgaHandle>;
}

export function Svga({ style }: SvgaProps) {
  return <View style={style} pointerEvents="none" />;
}
