import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';

/** How much room a page gives to its mic; "normal" unless told. */
export type LiveRoomOnLiveWidgetSize = 'small' | 'normal';

interface MicChipProps extends Acting {
  size?: LiveRoomOnLiveWidgetSize;
  text: string;
  /** In the small chip, which has no room for more. */
  shortText?: string;
  smallIcon?: string;
  /** Stands out from the room. */
  isMain?: boolean;
  onPress?: () => void;
}

/** Where the user stands with the mic, at the edge of a room. */
export function MicChip(props: MicChipProps) {
  const { size, text, shortText = text, smallIcon = 'lianmai_microphone', isMain, onPress, act, to } = props;
  if (size === 'small')
    return (
      <Tap sinks guard role="button" aria-label={text} onPress={onPress} style={[s.chip, isMain && s.mainChip]}>
        <ActWords act={act} to={to} style={s.line}>
          <Img src={`images/${smallIcon}.png`} width={14} height={14} style={s.clear} />
          <Txt size={12} weight={500} color={colors.white}>
            {shortText}
          </Txt>
        </ActWords>
      </Tap>
    );
  return (
    <Tap sinks guard role="button" aria-label={text} onPress={onPress} style={[s.box, isMain && s.mainBox]}>
      {isMain && <Img src="images/rect.png" width={60} height={60} style={s.ground} />}
      <ActWords act={act} to={to} style={s.column}>
        <View style={s.icon}>
          <Img src="images/lianmai.png" width={26} height={26} style={s.clear} />
        </View>
        <Txt size={isMain ? 12 : 10} weight={500} color={colors.white} lines={1}>
          {text}
        </Txt>
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  chip: {
    width: 70,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  line: { gap: 3 },
  column: { flexDirection: 'column', gap: 2 },
  mainChip: { backgroundColor: colors.accent },
  box: {
    width: 60,
    height: 60,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  mainBox: { backgroundColor: 'transparent', boxShadow: shadows.float },
  ground: { position: 'absolute', top: 0, left: 0, backgroundColor: 'transparent' },
  icon: { height: 26 },
  clear: { backgroundColor: 'transparent' },
});
