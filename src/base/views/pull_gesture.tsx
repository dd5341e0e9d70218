import type { ReactElement } from 'react';
import { type GestureResponderHandlers, RefreshControl, type RefreshControlProps } from 'react-native';
import { colors } from '#/base/theme';
import type { Pull } from '#/base/views/pull';

interface PullGesture {
  /** For the view around the list. */
  around?: GestureResponderHandlers;
  /** For the list itself. */
  control?: ReactElement<RefreshControlProps>;
}

/**
 * On phones the system's refresh control detects the pull, since scroll views take the touch before JavaScript can. It hides
 * as soon as the list's own header appears.
 */
export const usePullGesture = (pull: Pull, _isAtTop: () => boolean): PullGesture => ({
  control: pull.work && (
    <RefreshControl
      refreshing={false}
      onRefresh={() => void pull.start()}
      tintColor={colors.accent}
      colors={[colors.accent]}
    />
  ),
});
