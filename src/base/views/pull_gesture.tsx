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
 * A phone's own control feels the pull, since its scroll views take the finger before JavaScript could. It leaves as
 * soon as the list's header comes.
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
