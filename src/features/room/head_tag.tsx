import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

interface HeadTagProps {
  text: string;
  icon?: string;
  onPress: () => void;
}

/** One of the small signs at the head of a room that lead further. */
export const HeadTag = ({ text, icon, onPress }: HeadTagProps) => (
  <Tap sinks guard role="button" hitSlop={4} onPress={onPress} style={s.tag}>
    {icon && <Img src={`images/${icon}.png`} width={11} height={11} style={s.clear} />}
    <Txt size={10} color={colors.white}>
      {text}
    </Txt>
  </Tap>
);

const s = sheet({
  tag: {
    height: 16,
    paddingHorizontal: 6,
    borderRadius: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    backgroundColor: colors.shade,
  },
  clear: { backgroundColor: 'transparent' },
});
