/*
 * Draws red packets in a room: the arrival animation, the share over each receiver's seat, and the
 * button for sending one. The views hold no state of their own but redraw with the room's
 * `redPackets`. When the arrival animation is done it calls `open`, which lets the seats show
 * their shares, and their animations call `close` at the end to make way for the next packet.
 */
import { Text, type TextStyle, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Svga } from '#/base/views/svga';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps, SeatViewProps } from '#/features/room/feature_views';
import { showRedPacketSheet } from './send_red_packet';

function RedPacketStart({ room: { redPackets } }: RoomViewProps) {
  useRedraw(redPackets);
  const packet = redPackets?.arriving;
  if (!packet) return null;
  const open = () => redPackets.open(packet);
  // The key changes with the turn, so the next packet mounts a new animation. With the same key,
  // one that plays once would not start over.
  return <Svga key={redPackets.turn} src="images/send_red_packet_start.svga" once onDone={open} style={s.arrival} />;
}

/** Over a seat: the share of the user there. */
export function RedPacketEnd({ room: { redPackets }, seat }: SeatViewProps) {
  // Two subscriptions are needed: the packet can change while the seat stays the same, and the
  // user in the seat can change during a packet.
  useRedraw(redPackets);
  useRedraw(seat);
  const uid = seat.onLiveUser?.publisher?.id;
  const packet = redPackets?.opened;
  const share = redPackets?.shareOf(uid);
  if (!packet || !share) return null;
  // Every seat with a share closes the same packet when its animation ends, so `close` must bear
  // repeated calls. The uid in the key restarts the animation if another user takes the seat.
  return (
    <Svga
      key={`${redPackets.turn} ${uid}`}
      src="images/send_red_packet_end.svga"
      once
      onDone={() => redPackets.close(packet)}
      replace={{
        avatar: () => <Gold amount={share.receiveCount} />,
        ...(share.lucky === 1 && { content: 'images/red_packet_lucky.png' }),
      }}
      style={s.share}
    />
  );
}

/** Sizes are in units of the animation. */
const Gold = ({ amount }: { amount: number }) => (
  <View style={{ width: 116, height: 26, alignItems: 'center', justifyContent: 'center' }}>
    <Text allowFontScaling={false} numberOfLines={1} style={gold}>
      {amount}金币
    </Text>
  </View>
);
/**
 * The shadow lies 1 below the text without blur, as a hard edge.
 */
const gold: TextStyle = {
  fontSize: 14,
  lineHeight: 18,
  fontWeight: 500,
  color: colors.gold,
  textShadowColor: colors.shade,
  textShadowOffset: { width: 0, height: 1 },
  textShadowRadius: 0,
};

/** Hosts have it among their tools instead. */
function RedPacketButton({ room }: RoomViewProps) {
  useRedraw(room);
  // Rooms without the red packet feature have no button either.
  if (!room.redPackets || room.role === 'host') return null;
  return <BarButton name="红包" picture="red_packet_btn" onPress={() => showRedPacketSheet.run(room)} />;
}

export const redPacketViews = {
  olderBar: RedPacketButton,
  barOrder: 2,
  redPacket: RedPacketStart,
  seat: RedPacketEnd,
} satisfies FeatureViews;

/**
 * `share` spans the width of the seat and is as tall as it is wide, measured from the bottom: over
 * a seat 90 wide and 70 high it would rise 20 above the top.
 */
const s = sheet({
  arrival: { width: 375, height: 640 },
  share: { position: 'absolute', left: 0, right: 0, bottom: 0, aspectRatio: 1 },
});
