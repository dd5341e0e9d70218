import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { useTipTurn } from './tip_turns';

interface BarButtonProps {
  name: string;
  picture?: string;
  hasNews?: boolean;
  /** How much is new. */
  count?: number;
  /** Points at it from above, for `ms` milliseconds. `onGone`: time to take it away. With another `id` it begins anew. */
  bubble?: { id?: number; text: string; ms: number; onGone: () => void };
  /** For one in the left half, over which there is no room to the left. */
  isBubbleToRight?: boolean;
  /** 'own': a tap on another button doesn't count. */
  guard?: true | 'own';
  onPress: () => void;
  /** In place of a picture. */
  children?: ReactNode;
}

/** One of the buttons at the bottom of a room. */
export const BarButton = ({ name, picture, hasNews, count = 0, bubble, guard = true, ...more }: BarButtonProps) => (
  <View style={s.place}>
    <Tap sinks guard={guard} role="button" aria-label={name} hitSlop={6} onPress={more.onPress} style={s.entry}>
      {more.children ?? <Img src={`images/${picture}.png`} width={BAR_BUTTON} height={BAR_BUTTON} style={s.clear} />}
      {hasNews && <View style={s.dot} />}
      <View style={s.count}>
        <UnreadNumberWidget count={count} />
      </View>
    </Tap>
    {bubble && <Bubble {...bubble} isToRight={more.isBubbleToRight} />}
  </View>
);

function Bubble({ id, text, ms, onGone, isToRight }: NonNullable<BarButtonProps['bubble']> & { isToRight?: boolean }) {
  if (!useTipTurn('aboveBar', useShown())) return null;
  return (
    <Layer {...(isToRight ? { left: 0 } : { right: -6 })} bottom={BAR_BUTTON + 5} width={220} untouchable>
      <View style={isToRight ? s.bubbleToRight : s.bubble}>
        <TipsWithAnimationWidget
          key={id ?? text}
          text={text}
          displayTime={ms}
          callback={onGone}
          showAnimate={false}
          fontSize={12}
          {...(isToRight ? { left: 24 } : { right: 18 })}
        />
      </View>
    </Layer>
  );
}

/** Holds a button of another kind, or keeps the place of one that is likely to come. */
export const BarPlace = ({ children }: { children?: ReactNode }) => <View style={s.place}>{children}</View>;

export const BAR_BUTTON = 37.5;

const s = sheet({
  // Where one comes late, the entry to the chat gives way; the others stay.
  place: { flexShrink: 1, width: BAR_BUTTON + 7.5, minWidth: BAR_BUTTON, alignItems: 'flex-end' },
  entry: { width: BAR_BUTTON, height: BAR_BUTTON, borderRadius: BAR_BUTTON / 2, backgroundColor: colors.glass },
  clear: { backgroundColor: 'transparent' },
  dot: {
    position: 'absolute',
    top: 2,
    right: 2,
    width: 7,
    height: 7,
    borderRadius: 3.5,
    backgroundColor: colors.accent,
  },
  count: { position: 'absolute', top: -5, left: 21 },
  bubble: { alignSelf: 'flex-end' },
  bubbleToRight: { alignSelf: 'flex-start' },
});
