/*
 * Draws over the room what `RoomHostTasks` wants the host to see: the hint about pulling down and
 * the tip about a hot card. Both views hold no state. Their presses call back into `hostTasks`,
 * which changes its fields and calls `update`, and `HostHints` then draws without them.
 */
import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Backdrop } from '#/components/backdrop';
import { followLink } from '#/features/links/follow';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { HostCompleteTaskWidget } from './complete_task_bar';
import type { HotIntroduceCard } from './host_tasks_feature';

/**
 * The hint and the tip depend on separate fields and can be there together. Closing the hint calls
 * `understand`, which also saves that it was seen; dismissing the card saves nothing.
 */
function HostHints({ room }: RoomViewProps) {
  const { hostTasks } = room;
  useRedraw(hostTasks);
  const { hotCard, isExplaining } = hostTasks;
  return (
    <>
      {isExplaining && <LiveRoomHostRewardPlaceHold onPress={hostTasks.understand} />}
      {hotCard && (
        <LiveHotIntroduceCardTip
          card={hotCard}
          isBesideHost={room.kind.hasPictures && room.kind.seats === 7}
          onPress={hostTasks.dismissHotCard}
        />
      )}
    </>
  );
}

/**
 * The finished-task pill is registered here too, under a key of its own, and subscribes to
 * `hostTasks` by itself.
 */
export const hostTaskViews = { hostReward: HostHints, hostTask: HostCompleteTaskWidget } satisfies FeatureViews;

/** Tells a new host that pulling the room down shows the rewards. */
const LiveRoomHostRewardPlaceHold = ({ onPress }: { onPress: () => void }) => (
  <Backdrop name="下滑查看奖励中心列表" onClose={onPress} style={s.hint}>
    <Img src="images/live_room_host_reward_place_hold.png" width={120} height={150} style={s.clear} />
    <Txt size={18} weight={600} color={colors.white} style={s.words}>
      {'下滑查看\n奖励中心列表'}
    </Txt>
  </Backdrop>
);

interface HotTipProps {
  card: HotIntroduceCard;
  /** In rooms with seven seats the tip is shorter: it must not cover the host. */
  isBesideHost?: boolean;
  /**
   * Has to take the card away, since the tip doesn't hide itself when pressed.
   */
  onPress: () => void;
}

/** A tip about a hot-push card, below the head of the room. */
function LiveHotIntroduceCardTip({ card, isBesideHost, onPress }: HotTipProps) {
  // The parts joined give the whole sentence. '给你3张卡片' with the highlight '3张' becomes '给你', '3张'
  // and '卡片'. Without a usable highlight the first part holds everything and the other two are
  // empty.
  const [before, highlight, after] = card.parts;
  const size = isBesideHost ? 10 : 12;
  // `card` is the object this draw was given, so its link can still be read after `onPress` has
  // cleared `hotCard`.
  const follow = () => {
    onPress();
    followLink(card.uri);
  };
  // The outer view is as wide as the screen, but `box-none` keeps it from taking touches itself,
  // so the room on either side of the pill can still be pressed. Beside the host the pill moves to
  // the end of the row, is at most 241 wide and leaves the picture out.
  return (
    <View style={[s.place, isBesideHost && s.beside]}>
      <Tap sinks guard role="button" hitSlop={6} onPress={follow} style={[s.tip, isBesideHost && s.short]}>
        <Txt size={size} weight={600} color={colors.white} lines={1} style={s.sentence}>
          {before}
          <Txt size={size} weight={600} color={colors.gold}>
            {highlight}
          </Txt>
          {after}
        </Txt>
        {!!card.pictUrl && !isBesideHost && (
          <Img src={card.pictUrl} width={24} height={24} fit="contain" style={s.clear} />
        )}
        <View style={s.action}>
          <Txt size={10} weight={600} color={colors.white}>
            {card.detailTitle}
          </Txt>
        </View>
      </Tap>
    </View>
  );
}

/**
 * Styles that need the measured screen go through `StyleSheet.create`, where a design length has
 * to call `w` itself, as `top` does. In `hint`, the suffix `e6` is an alpha of 230 out of 255,
 * about 90 percent, so `colors.night` must be a hex colour of six digits.
 */
const s = {
  ...sheet({
    words: { marginTop: 20, lineHeight: 28, textAlign: 'center' },
    clear: { backgroundColor: 'transparent' },
    tip: {
      minWidth: 246,
      maxWidth: 351,
      height: 30,
      paddingLeft: 14,
      paddingRight: 6,
      borderRadius: 15,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 6,
      backgroundColor: colors.dusk,
    },
    short: { minWidth: 0, maxWidth: 241, marginRight: 4 },
    sentence: { flexShrink: 1 },
    action: {
      height: 18,
      paddingHorizontal: 7,
      borderRadius: 9,
      justifyContent: 'center',
      backgroundColor: colors.glass,
    },
  }),
  ...StyleSheet.create({
    hint: {
      width: screen.width,
      height: screen.height,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: `${colors.night}e6`,
    },
    place: {
      position: 'absolute',
      top: screen.top + w(35.5),
      width: screen.width,
      alignItems: 'center',
      pointerEvents: 'box-none',
    },
    beside: { alignItems: 'flex-end' },
  }),
};
