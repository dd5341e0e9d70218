import type { StyleProp, ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

/** Skips a question to a new user. */
export const SkipButton = ({ onPress, style }: { onPress: () => void; style?: StyleProp<ViewStyle> }) => (
  <Tap guard role="button" hitSlop={8} onPress={onPress} style={[s.skip, style]}>
    <Txt size={12} color={colors.muted}>
      跳过
    </Txt>
  </Tap>
);

const s = sheet({
  skip: {
    width: 52,
    height: 28,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: colors.line,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
