import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import { type ScrollView, View } from 'react-native';
import { screen } from '#/base/screen';
import { snapToPages } from '#/base/views/snap';
import { Strip } from '#/base/views/strip';

export interface SwipeRowHandle {
  close(): void;
}

interface SwipeRowProps {
  /** Comes out when the row is drawn to the left. */
  action: ReactNode;
  children: ReactNode;
  ref?: Ref<SwipeRowHandle>;
}

/** A row of a list as wide as the screen, with something behind its right end. */
export function SwipeRow({ action, children, ref }: SwipeRowProps) {
  const view = useRef<ScrollView>(null);
  const snap = snapToPages(false, false);
  useImperativeHandle(ref, () => ({ close: () => view.current?.scrollTo({ x: 0 }) }));
  return (
    <Strip {...snap.scroller} ref={view} bounces={false}>
      <View style={[{ width: screen.width }, snap.item]}>{children}</View>
      <View style={snap.item}>{action}</View>
    </Strip>
  );
}
