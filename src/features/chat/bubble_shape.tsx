/*
 * Draws the rounded frame of a chat message around the content it is given, using a gradient or a
 * plain view on top of one shared base style.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';

/** The user's own messages are pink, others white. */
export function BubbleShape({ isMine, children }: { isMine: boolean; children: ReactNode }) {
  if (!isMine) return <View style={[s.bubble, s.theirs]}>{children}</View>;
  return (
    <Gradient colors={gradients.accent} direction="diagonal" style={[s.bubble, s.mine]}>
      {children}
    </Gradient>
  );
}

/**
 * The corner of 4 replaces the general radius of 20 at the top right or top left only.
 */
const s = sheet({
  bubble: {
    maxWidth: 255,
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderRadius: 20,
  },
  theirs: {
    borderTopLeftRadius: 4,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  mine: { borderTopRightRadius: 4 },
});
