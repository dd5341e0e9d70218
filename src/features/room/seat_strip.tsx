import type { ReactNode } from 'react';
import { sheet } from '#/base/screen';
import { gradients, colors as palette } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';

interface SeatStripProps {
  colors?: string[];
  before?: string;
  /** Seconds, between the two texts. */
  left?: number;
  text: string;
  /** Without a button, the text stands in the middle. */
  children?: ReactNode;
}

/** Tells below the seats what a turn on the mic costs or brings, and for how long. */
export const SeatStrip = ({ colors = ORANGE, before, left, text, children }: SeatStripProps) => (
  <Gradient colors={colors} style={s.bar}>
    <Txt size={12} color={palette.white} lines={2} style={[s.words, !children && s.alone]}>
      {before}
      {left !== undefined && <Txt size={14} weight={700} color={palette.white} style={s.seconds}>{`${left}s `}</Txt>}
      {text}
    </Txt>
    {children}
  </Gradient>
);

interface StripButtonProps extends Acting {
  text: string;
  onPress: () => unknown;
}

export const StripButton = ({ text, onPress, ...acting }: StripButtonProps) => (
  <Tap sinks guard={!acting.act} role="button" hitSlop={6} onPress={onPress} style={s.button}>
    <ActWords {...acting} color={DARK}>
      <Txt size={14} weight={600} color={DARK}>
        {text}
      </Txt>
    </ActWords>
  </Tap>
);

const ORANGE = gradients.amber;
const DARK = palette.bronze;
const s = sheet({
  bar: {
    width: 295, // beside it floats the room's web page
    height: 42,
    paddingLeft: 14,
    paddingRight: 6,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 21,
    borderWidth: 1,
    borderColor: palette.dim,
  },
  words: { flex: 1, lineHeight: 17 },
  alone: { textAlign: 'center' },
  seconds: { fontVariant: ['tabular-nums'] },
  button: {
    height: 28,
    marginLeft: 8,
    paddingHorizontal: 12,
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: palette.gold,
  },
});
