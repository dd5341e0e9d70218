import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps, SeatViewProps } from '#/features/room/feature_views';
import { Dadavav } from '#/model/dadavav';
import { hasSeenStickers, setSeenStickers } from '#/utils/prefs/other_rooms';
import { showEmojiWrap } from './expression_wrap';

/** The sticker that plays over a seat. */
export function ExpressionSvgaAnimationWidget({ room: { stickers }, seat }: SeatViewProps) {
  useRedraw(stickers);
  const { showAnimationModel: play } = stickers.isPlayFacialAnimation(seat.position);
  if (!play?.movie) return null;
  if (play.resultPicture) return <Thrown picture={play.resultPicture} />;
  return (
    <Svga
      key={play.timestamp}
      src={play.movie}
      once
      onDone={() => stickers.playFacialAnimationFinish(play)}
      style={s.sticker}
    />
  );
}

/** A die comes to rest. */
function Thrown({ picture }: { picture: string }) {
  const [scale] = useState(() => new Animated.Value(1.25));
  useEffect(() => {
    Animated.spring(scale, { toValue: 1, friction: 4, tension: 160, useNativeDriver: nativeDriver }).start();
  }, [scale]);
  return (
    <Animated.View style={[s.sticker, s.result, { transform: [{ scale }] }]}>
      <Img src={picture} width={64} height={64} style={s.clear} />
    </Animated.View>
  );
}

/** For users on the mic, and for all in rooms where anybody can take a seat. */
function EmojiButton({ room }: RoomViewProps) {
  const [isNew, setNew] = useState(() => !hasSeenStickers());
  useRedraw(room.onLiveUsersController);
  const { hasStickers, isKaraoke, seating } = room.kind;
  if (!hasStickers || isKaraoke) return null;
  if (seating !== 'any' && !room.checkUserOnLive(Dadavav.instance.currentLogonUser?.id)) return null;
  const show = () => {
    setSeenStickers(true);
    setNew(false);
    void showEmojiWrap.run(room);
  };
  return <BarButton name="表情" picture="seven_room_emoji" hasNews={isNew} onPress={show} />;
}

export const stickerViews = {
  seat: ExpressionSvgaAnimationWidget,
  bottomBar: EmojiButton,
  barOrder: 2,
} satisfies FeatureViews;

const s = sheet({
  sticker: { position: 'absolute', left: -3, top: -4, width: 92, height: 92, pointerEvents: 'none' },
  result: { alignItems: 'center', justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
});
