import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide, nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { toCardOf } from '#/components/public_screen/message_taps';
import type { RoomController } from '#/control/room/room_controller';
import { SLIDE } from './hot_push_feature';

const BLINK = 300;
const WIDTH = 163;

/** Stands in place of the host's card while the room is pushed: a red light runs in, flashes at the end and runs out. */
export function HostInfoHotPushAnimation({ room }: { room: RoomController }) {
  const { hotPush } = room;
  const [seat] = room.onLiveUsersController.onLiveItems;
  useRedraw(hotPush);
  useRedraw(seat);
  const { isEnding, isAboutToEnd } = hotPush;
  const light = useLight(isEnding ? 'out' : isAboutToEnd ? 'flashes' : 'in');
  const { creator } = room.roomInfo;
  const toCard = seat?.onLiveUser && toCardOf(seat.onLiveUser.publisher ?? creator, room.roomInfo);
  return (
    <Tap disabled={!toCard} onPress={toCard} style={s.card}>
      <Animated.View style={[s.light, light]}>
        <Gradient colors={['rgba(255, 0, 0, 0)', '#ff0000']} direction="right" style={s.bar} />
      </Animated.View>
      <View>
        <Img src={creator?.portrait} width={33} height={33} radius={16.5} placeholder="images/avatar_default.png" />
        {seat?.onLiveUser?.muted && (
          <View style={s.muted}>
            <Img src="images/live_room_muted.png" width={33} height={33} style={s.clear} />
          </View>
        )}
      </View>
      <View style={s.words}>
        <Txt size={13} weight={600} color="#ffffff" lines={1}>
          正在热推中
        </Txt>
        <Txt size={9} color="rgba(255, 255, 255, 0.8)" lines={1}>
          {hotPush.lastTimeText}
        </Txt>
      </View>
      <Svga src="images/hot_pushing.svga" style={s.signs} />
    </Tap>
  );
}

/** Where the light is, and how bright. */
function useLight(move: 'in' | 'flashes' | 'out') {
  const [slide] = useState(() => new Animated.Value(0));
  const [glow] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (move === 'in') return glide(slide, { to: 1, ms: SLIDE }, () => glide(glow, { to: 0, ms: BLINK }));
    glow.setValue(1);
    if (move === 'out') return glide(slide, { to: 0, ms: SLIDE });
    slide.setValue(1);
    const flashes = Animated.loop(
      Animated.timing(glow, { toValue: 0, duration: BLINK, delay: BLINK, useNativeDriver: nativeDriver }),
    );
    flashes.start();
    return () => flashes.stop();
  }, [move, slide, glow]);
  const translateX = slide.interpolate({ inputRange: [0, 1], outputRange: [-w(WIDTH), 0] });
  return { opacity: glow, transform: [{ translateX }] };
}

const s = sheet({
  card: {
    width: WIDTH,
    height: 35,
    paddingLeft: 1.5,
    paddingRight: 8,
    borderRadius: 17.5,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    overflow: 'hidden',
    backgroundColor: 'rgba(0, 0, 0, 0.2)',
  },
  light: { position: 'absolute', left: 0, top: 0 },
  bar: { width: WIDTH, height: 35, borderRadius: 17.5 },
  muted: { position: 'absolute', left: 0, top: 0, borderRadius: 16.5, backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  clear: { backgroundColor: 'transparent' },
  words: { flex: 1, gap: 1 },
  signs: { width: 14, height: 14 },
});
