import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { h, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { holdBackMessagePopTips } from '#/control/chat/alerts';

interface SocialOnLiveWrapProps {
  /** It shows new messages itself. */
  suppressMessagePopTips?: boolean;
  children: ReactNode;
}

/** A chat or a list of people over a room, which plays on above it. */
export function SocialOnLiveWrap({ suppressMessagePopTips = false, children }: SocialOnLiveWrapProps) {
  const keyboard = useKeyboardHeight();
  useEffect(() => (suppressMessagePopTips ? holdBackMessagePopTips() : undefined), [suppressMessagePopTips]);
  return <View style={[s.sheet, keyboard > 0 && s.tall]}>{children}</View>;
}

const s = StyleSheet.create({
  sheet: {
    height: h(500),
    borderTopLeftRadius: w(16),
    borderTopRightRadius: w(16),
    overflow: 'hidden',
    backgroundColor: colors.ground,
  },
  tall: { height: h(600) },
});
