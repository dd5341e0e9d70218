import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';

interface CardProps {
  /** The side of the portrait, where the corner is small. Undefined without a portrait. */
  isMine?: boolean;
  onPress?: () => void;
  children: ReactNode;
}

/** The frame of cards in a chat. `CardAbout` is its content, followed by `CardButtons` or a `CardEnd`. */
export function Card({ isMine, onPress, children }: CardProps) {
  const look = [s.card, isMine === true && s.mine, isMine === false && s.theirs];
  if (!onPress) return <View style={look}>{children}</View>;
  return (
    <Tap guard sinks role="button" onPress={onPress} style={look}>
      {children}
    </Tap>
  );
}

interface AboutProps {
  title: string;
  words?: string;
  picture?: string;
  /** Drawn over the picture. */
  mark?: ReactNode;
}

export const CardAbout = ({ title, words, picture, mark }: AboutProps) => (
  <View style={s.about}>
    <View style={s.texts}>
      <Txt size={16} weight={words || picture ? 600 : 400} color={colors.ink} lines={words ? 2 : 4} style={s.title}>
        {title}
      </Txt>
      {!!words && (
        <Txt size={12} color={colors.muted} lines={3} style={s.words}>
          {words}
        </Txt>
      )}
    </View>
    {!!picture && (
      <View>
        <Img src={picture} width={56} height={56} radius={12} />
        {mark}
      </View>
    )}
  </View>
);

interface EndProps {
  text: string;
  icon?: IconName;
  color?: string;
}

/** Below a line, where a tap on the card leads, or what has come of it. */
export const CardEnd = ({ text, icon = 'caret-right-bold', color }: EndProps) => (
  <View style={s.end}>
    <Txt size={12} color={color ?? colors.faint}>
      {text}
    </Txt>
    <Icon name={icon} size={color ? 16 : 11} color={color ?? colors.faint} />
  </View>
);

/** Below a line, buttons beside one another. */
export const CardButtons = ({ children }: { children: ReactNode }) => <View style={s.buttons}>{children}</View>;

interface ButtonProps extends Acting {
  text: string;
  onPress: () => void;
  /** The main action of the card. */
  isMain?: boolean;
  isDone?: boolean;
}

export const CardButton = ({ text, onPress, isMain, isDone, ...acting }: ButtonProps) => (
  <Tap guard role="button" onPress={onPress} style={s.button}>
    <ActWords color={colors.accent} {...acting}>
      <Txt size={14} weight={isMain ? 600 : 500} color={isDone ? colors.faint : isMain ? colors.accent : colors.muted}>
        {text}
      </Txt>
    </ActWords>
  </Tap>
);

const s = sheet({
  card: {
    width: 244,
    borderRadius: 20,
    overflow: 'hidden',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  mine: { borderTopRightRadius: 4 },
  theirs: { borderTopLeftRadius: 4 },
  about: { flexDirection: 'row', gap: 12, padding: 14 },
  texts: { flex: 1, gap: 4 },
  title: { lineHeight: 20 },
  words: { lineHeight: 17 },
  end: {
    height: 36,
    marginHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderTopWidth: 0.5,
    borderColor: colors.line,
  },
  /** The ground shows through the gaps, as lines around the buttons. */
  buttons: { flexDirection: 'row', gap: 1, paddingTop: 1, backgroundColor: colors.ground },
  button: { flex: 1, height: 44, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.card },
});
