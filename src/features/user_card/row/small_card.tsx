import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

interface SmallCardProps {
  /** A picture of 30 by 30. */
  badge: ReactNode;
  title: string;
  /** The second line, unless a view stands there. */
  words?: string;
  children?: ReactNode;
  ground: readonly string[];
  onPress: () => void;
}

/** One of the small cards in the row about a user. */
export const SmallCard = ({ badge, title, words, children, ground, onPress }: SmallCardProps) => (
  <Tap sinks role="button" onPress={onPress}>
    <Gradient colors={ground} direction="diagonal" style={s.card}>
      {badge}
      <View style={s.words}>
        <Txt size={12} weight={600} color={colors.white}>
          {title}
        </Txt>
        {children ?? (
          <Txt size={10} color={colors.white} lines={1}>
            {words}
          </Txt>
        )}
      </View>
    </Gradient>
  </Tap>
);

const s = sheet({
  card: {
    width: 120,
    height: 50,
    paddingHorizontal: 9,
    borderRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  words: { flex: 1, gap: 3 },
});
