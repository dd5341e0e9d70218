import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { showSheet } from '#/base/navigation';
import { screen } from '#/base/screen';
import { colors } from '#/base/theme';

interface DrawerOptions {
  /** Its share of the screen's width. */
  widthPercent?: number;
  /** Told true when it opens, and false when it has closed. */
  callback?: (isOpen: boolean) => void;
}

/** A panel that comes from the right. A tap beside it or a swipe back closes it. */
export const showSmartDrawer = (view: ReactNode, options: DrawerOptions = {}) =>
  showSheet(<SmartDrawer {...options}>{view}</SmartDrawer>, { side: 'right' });

function SmartDrawer({ widthPercent = 0.77, callback, children }: DrawerOptions & { children: ReactNode }) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: it opens and closes once
  useEffect(() => {
    callback?.(true);
    return () => callback?.(false);
  }, []);
  return <View style={[styles.panel, { width: screen.width * widthPercent }]}>{children}</View>;
}

const styles = StyleSheet.create({ panel: { flex: 1, backgroundColor: colors.card } });
