import { type RefObject, useCallback, useLayoutEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent, View } from 'react-native';
import { screen } from '#/base/screen';

interface Size {
  width: number;
  height: number;
}

/** The size of a view, measured before the first paint. A hidden view keeps its last size. */
export function useSize(): Size & { ref: RefObject<View | null>; onLayout: (event: LayoutChangeEvent) => void } {
  const ref = useRef<View>(null);
  const [size, setSize] = useState<Size>({ ...screen }); // which changes by itself as a phone is folded
  const take = useCallback(({ width, height }: Size) => {
    if (width && height) setSize((old) => (old.width === width && old.height === height ? old : { width, height }));
  }, []);
  useLayoutEffect(() => {
    if (ref.current) take({ width: ref.current.offsetWidth, height: ref.current.offsetHeight });
  }, [take]);
  return { ...size, ref, onLayout: (event) => take(event.nativeEvent.layout) };
}
