import { useEffect, useRef } from 'react';
import { Animated, Easing } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { Img } from '#/base/views/img';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { giftBags } from '#/features/gifts/bag/new_user_introduce_manager';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { showSharePop } from '#/features/room/share_pop';
import { showShareSheet } from '#/features/share/share_sheet';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** Shares the room. */
function ShareRoomWidget({ room }: RoomViewProps) {
  useRedraw(room);
  useRedraw(room.shareReminder);
  useRedraw(giftBags());
  const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  if (isProfitHidden() || room.kind.isPrivate || room.kind.isKaraoke) return null;
  if (room.kind.seating === 'pair' && isMan && room.role === 'guest' && !giftBags().hiddenIntroduceBtn) return null;
  const { roomInfo } = room;
  const share = () =>
    room.kind.hasAuction ? showShareSheet({ type: 'room', room: roomInfo }) : showSharePop(roomInfo);
  return (
    <BarButton guard="own" name="分享" picture="share_room" onPress={share}>
      {room.shareReminder.isOn ? <RedEnvelope /> : undefined}
    </BarButton>
  );
}

/** Grows for a second, and shrinks for one. */
function RedEnvelope() {
  const size = useRef(new Animated.Value(0.76)).current;
  useEffect(() => {
    const to = (toValue: number) =>
      Animated.timing(size, { toValue, duration: 1000, easing: Easing.linear, useNativeDriver: nativeDriver });
    const loop = Animated.loop(Animated.sequence([to(1), to(0.76)]));
    loop.start();
    return () => loop.stop();
  }, [size]);
  return (
    <Animated.View style={{ transform: [{ scale: size }] }}>
      <Img src="images/live_room_red_bag.png" width={37.5} height={37.5} style={{ backgroundColor: 'transparent' }} />
    </Animated.View>
  );
}

export const shareViews = { bottomBar: ShareRoomWidget, barOrder: 3 } satisfies FeatureViews;
