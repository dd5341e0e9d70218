import type { ComponentProps, ReactNode } from 'react';
import { Animated, ScrollView, StyleSheet, type TextStyle, View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { entranceOf } from '#/base/navigator/entrance';
import { screen, sheet, w } from '#/base/screen';
import { colors, corners } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { Acting } from '#/components/act_words';
import { JhButton } from '#/components/jh_button';

/** How a text of a dialog is written, in design units. */
export type TextLook = Pick<ComponentProps<typeof Txt>, 'size' | 'color' | 'weight'>;

interface CardProps {
  width?: number;
  /** Stay in sight where the rest is too long for the screen and scrolls. */
  buttons?: ReactNode;
  children: ReactNode;
}

const WIDTH = 300;

/** The white card of a dialog. It grows a little as the dialog fades in. */
export function Card({ width = WIDTH, buttons, children }: CardProps) {
  const scale = entranceOf(useRoute()).interpolate({ inputRange: [0, 1], outputRange: [0.92, 1] });
  return (
    <Animated.View style={[s.card, { width: w(width), borderRadius: w(corners.sheet), transform: [{ scale }] }]}>
      <ScrollView style={s.body} bounces={false} keyboardShouldPersistTaps="handled">
        {children}
      </ScrollView>
      {buttons}
    </Animated.View>
  );
}

/** The picture along the upper edge of a card. */
export const CardHead = ({ src }: { src: string }) => <Img src={src} width={WIDTH} />;

/** What a dialog says. No line stands nearly empty below the others. */
export const Words = ({ size = 16, style, ...rest }: ComponentProps<typeof Txt>) => (
  <Txt size={size} lineBreakStrategyIOS="push-out" style={[s.words, { lineHeight: w(size * 1.36) }, style]} {...rest} />
);

interface RowButton extends Acting {
  title: string;
  /** The last one is the main one, unless it says otherwise. */
  kind?: 'main' | 'quiet' | 'destructive';
  onPress: () => void;
  /** Refuses taps in quick succession. */
  guard?: boolean;
}

/** The answers along the lower edge of a card: what changes nothing at the left, what is asked for at the right. */
export function ButtonRow({ buttons }: { buttons: readonly RowButton[] }) {
  return (
    <View style={s.row}>
      {buttons.map(({ title, kind, onPress, ...acting }, i) => (
        <JhButton
          // biome-ignore lint/suspicious/noArrayIndexKey: a title may count down, under a finger
          key={i}
          text={title}
          kind={kind ?? (i < buttons.length - 1 ? 'quiet' : 'main')}
          size="medium"
          onPressed={onPress}
          {...acting}
          style={s.button}
        />
      ))}
    </View>
  );
}

const s = {
  ...sheet({
    body: { flexGrow: 0, flexShrink: 1 },
    row: { flexDirection: 'row', gap: 12, paddingHorizontal: 20, paddingBottom: 20 },
    button: { flex: 1 },
  }),
  ...StyleSheet.create({
    words: { textAlign: 'center', textWrap: 'balance', fontVariant: ['tabular-nums'] } as TextStyle,
    card: { maxHeight: screen.height * 0.8, overflow: 'hidden', backgroundColor: colors.card },
  }),
};
