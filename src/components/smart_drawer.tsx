import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { showSheet } from '#/base/navigation';
import { screen } from '#/base/screen';
import { colors } from '#/base/theme';

interface DrawerOptions {
  /** Called with true when the drawer opens, and with false when it has closed. */
  callback?: (isOpen: boolean) => void;
}

/** A panel that comes from the right. A tap beside it or a swipe back closes it. */
export const showSmartDrawer = (view: ReactNode, options: DrawerOptions = {}) =>
  showSheet(<SmartDrawer {...options}>{view}</SmartDrawer>, { side: 'right' });

function SmartDrawer({ callback, children }: DrawerOptions & { children: ReactNode }) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: it opens and closes once
  useEffect(() => {
    callback?.(true);
    return () => callback?.(false);
  }, []);
  return <View style={[s.panel, { width: screen.width * 0.77 }]}>{children}</View>;
}

const s = StyleSheet.create({ panel: { flex: 1, backgroundColor: colors.card } });
