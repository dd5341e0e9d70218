/*
 * Draws the front card and the next one, and turns sideways drags into moves of the front card.
 * The finger writes to the card's `place`, from which its tilt, its stamps and the growth of the
 * card behind are interpolated without a render. On release the deck decides whether the card
 * flies away or returns.
 */
import { type ReactNode, useMemo } from 'react';
import { Animated, PanResponder, ScrollView, View, type ViewStyle } from 'react-native';
import { moving } from '#/base/navigator/drawing';
import { sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import type { CardDeck } from './card_deck';
import type { StackedCard } from './card_rows';
import { BlindDateLongItemCard } from './long_card';

/**
 * The card behind gets one less than the front one: with 5 left, the badges read 5 and 4.
 */
interface StackProps {
  deck: CardDeck;
  /** Lies over the corner of a card. `left`: the cards left today, this one included. */
  badge?: (left: number) => ReactNode;
}

/** The front card, which can be dragged, and the next one behind it. */
export function CardStack({ deck, badge }: StackProps) {
  const finger = useFinger(deck);
  // Drawn in reverse, so that the front card lies on top. The key by user id lets the next card
  // keep its view when it moves up.
  const [top, next] = deck.stack;
  return (
    <View {...finger} style={s.stack}>
      {[next, top].map(
        (card) =>
          card && (
            <Animated.View
              key={card.user.id}
              aria-hidden={card !== top}
              style={[s.card, moving, card === top || !top ? dragged(card) : waiting(top)]}
            >
              <ScrollView key={card.user.nick} showsVerticalScrollIndicator={false}>
                <BlindDateLongItemCard cornerModel={card.record} />
              </ScrollView>
              {badge?.(card === top ? deck.left : deck.left - 1)}
              <Stamp card={card} liked />
              <Stamp card={card} />
            </Animated.View>
          ),
      )}
    </View>
  );
}

const REACH = w(375);

/**
 * Half of `REACH` tilts the card by 7 degrees. Nothing clamps this, so a card flying farther tilts
 * on. The rotation stands last to keep the shifts along the screen's axes.
 */
function dragged({ place: { x, y } }: StackedCard): Animated.WithAnimatedObject<ViewStyle> {
  const rotate = x.interpolate({ inputRange: [-REACH, REACH], outputRange: ['-14deg', '14deg'] });
  return { transform: [{ translateX: x }, { translateY: y }, { rotate }] };
}

/** The next card grows and brightens as the front card moves away. */
function waiting({ place: { x } }: StackedCard): Animated.WithAnimatedObject<ViewStyle> {
  // At 97.5 points the scale is 0.97. From 130 on it stays at 1, the size of a front card, so
  // nothing jumps when this card takes over.
  const scale = x.interpolate({
    inputRange: [-130, -65, 65, 130],
    outputRange: [1, 0.94, 0.94, 1],
    extrapolate: 'clamp',
  });
  const opacity = x.interpolate({
    inputRange: [-70, -38, 38, 70],
    outputRange: [1, 0.55, 0.55, 1],
    extrapolate: 'clamp',
  });
  return { opacity, transform: [{ scale }] };
}

/**
 * At 35 points to the right the "like" stamp is half visible and the other one hidden. Input
 * ranges must ascend, hence the swapped output for the left side.
 */
function Stamp({ card: { place }, liked = false }: { card: StackedCard; liked?: boolean }) {
  const inputRange = liked ? [0, 70] : [-70, 0];
  const opacity = place.x.interpolate({ inputRange, outputRange: liked ? [0, 1] : [1, 0], extrapolate: 'clamp' });
  return (
    <Animated.View style={[s.stamp, liked ? s.left : s.right, { opacity }]}>
      <Img src={liked ? 'images/blind_bottom_like.png' : 'images/blind_card_dislike.png'} width={107} height={107} />
    </Animated.View>
  );
}

/** Sideways moves drag the front card; others scroll it. */
function useFinger(deck: CardDeck) {
  // Kept for as long as the deck is the same: a new responder in mid-drag would forget `held` and
  // `from`.
  return useMemo(() => {
    let held: StackedCard | undefined;
    let from = { x: 0, y: 0 };
    const drop = () => {
      if (held) deck.rebound(held);
      held = undefined;
    };
    return PanResponder.create({
      // Captured before the ScrollView inside gets the move: 6 across and 3 down drags, 6 across
      // and 9 down scrolls.
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) =>
        !!deck.front && Math.abs(dx) > 4 && Math.abs(dx) > Math.abs(dy),
      onPanResponderGrant: () => {
        held = deck.front;
        from = { x: 0, y: 0 };
        // A card caught on its way back goes on from where it stopped: at 40, a finger moving by
        // -10 puts it at 30.
        held?.place.stopAnimation((now) => {
          from = now;
        });
      },
      onPanResponderMove: (_, { dx, dy }) => {
        const x = from.x + dx;
        // After a refusal `held` is empty, so the rest of this gesture can't disturb the rebound.
        if (held && x !== 0 && !deck.mayDrag(x > 0)) drop();
        held?.place.setValue({ x, y: from.y + dy });
      },
      onPanResponderRelease: (_, { dx, vx, vy }) => {
        // The deck gets the card's whole distance, not just the finger's, and points a second
        // instead of a millisecond.
        if (held) deck.release(held, from.x + dx, Math.hypot(vx, vy) * 1000);
        held = undefined;
      },
      onPanResponderTerminate: drop,
      onPanResponderTerminationRequest: () => false,
    }).panHandlers;
  }, [deck]);
}

const s = {
  ...sheet({
    card: {
      position: 'absolute',
      left: 12,
      right: 12,
      top: 0,
      bottom: 0,
      borderRadius: 16,
      overflow: 'hidden',
      backgroundColor: colors.card,
      boxShadow: shadows.card,
    },
    stamp: { position: 'absolute', top: 200, pointerEvents: 'none' },
    left: { left: 18 },
    right: { right: 18 },
  }),
  /** Browsers would scroll or go back on sideways moves. */
  stack: { flex: 1, touchAction: 'pan-y' } as ViewStyle,
};
