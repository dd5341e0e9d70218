import type { ComponentProps, ReactNode } from 'react';
import { Animated, ScrollView, StyleSheet, type TextStyle, View } from 'react-native';
import { type OpenRoute, useRoute } from '#/base/navigation';
import { entranceOf } from '#/base/navigator/entrance';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

/** How a text of a dialog is written, in design units. */
export type TextLook = Pick<ComponentProps<typeof Txt>, 'size' | 'color' | 'weight'>;

interface CardProps {
  width: number;
  radius: number;
  /** Stay in sight where the rest is too long for the screen and scrolls. */
  buttons?: ReactNode;
  children: ReactNode;
}

/** The white card of a dialog. It grows a little as the dialog fades in. */
export function Card({ width, radius, buttons, children }: CardProps) {
  const scale = entranceOf(useRoute() as OpenRoute).interpolate({ inputRange: [0, 1], outputRange: [0.92, 1] });
  return (
    <Animated.View style={[s.card, { width: w(width), borderRadius: w(radius), transform: [{ scale }] }]}>
      <ScrollView style={s.body} bounces={false} keyboardShouldPersistTaps="handled">
        {children}
      </ScrollView>
      {buttons}
    </Animated.View>
  );
}

/** What a dialog says. No line stands nearly empty below the others. */
export const Words = ({ size = 16, style, ...rest }: ComponentProps<typeof Txt>) => (
  <Txt size={size} lineBreakStrategyIOS="push-out" style={[s.words, { lineHeight: w(size * 1.36) }, style]} {...rest} />
);

interface RowButton {
  title: string;
  textStyle?: TextLook;
  onPress: () => void;
  /** Refuses taps in quick succession. */
  guard?: boolean;
}

/** Equal buttons along the lower edge of a card, with hairlines above and between them. */
export function ButtonRow({ height, line, buttons }: { height: number; line?: string; buttons: readonly RowButton[] }) {
  const lines = { borderColor: line ?? '#e5e5e5' };
  return (
    <View style={[s.row, lines, { height: w(height) }]}>
      {buttons.map(({ title, textStyle, onPress, guard }, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a title may count down, under a finger
        <View key={i} style={[s.cell, lines, i > 0 && s.next]}>
          <Tap role="button" guard={guard} onPress={onPress} style={s.button}>
            <Txt size={16} color="#000000" lines={1} style={s.label} {...textStyle}>
              {title}
            </Txt>
          </Tap>
        </View>
      ))}
    </View>
  );
}

/** Covers the page around a card, so that the dialog itself decides what a tap there does. */
export function Surroundings({ onPress }: { onPress?: () => void }) {
  return <Tap tabIndex={-1} guard onPress={onPress} style={[StyleSheet.absoluteFill, s.still]} />;
}

const s = {
  ...sheet({
    body: { flexGrow: 0, flexShrink: 1 },
    row: { flexDirection: 'row', borderTopWidth: 0.5 },
    cell: { flex: 1 },
    next: { borderLeftWidth: 0.5 },
    button: { flex: 1, alignItems: 'center', justifyContent: 'center' },
    label: { fontVariant: ['tabular-nums'] },
  }),
  ...StyleSheet.create({
    words: { textAlign: 'center', textWrap: 'pretty', fontVariant: ['tabular-nums'] } as TextStyle,
    card: { maxHeight: screen.height * 0.8, overflow: 'hidden', backgroundColor: colors.paper },
    still: { cursor: 'auto' },
  }),
};
