import { useEffect, useMemo, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { glide } from '#/base/motion';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { TipsWithAnimationWidget, useBobbing } from '#/components/tips_with_animation';
import { DorvZTConfigManager } from '#/control/config/remote_config';

const [BOBBING, SHOWN, FADING] = [700, 2000, 400];

/** Points to the wish hall for two seconds after the form has opened, unless the server has closed that kind of room. */
export function PlayRoomTipsWidget({ isChosen }: { isChosen: boolean }) {
  const [isShown, setIsShown] = useState(() => (DorvZTConfigManager.instance.liveDatingStatus?.play ?? 1) === 1);
  const opacity = useMemo(() => new Animated.Value(1), []);
  const offset = useBobbing(isShown, BOBBING);
  useEffect(() => {
    const fade = () => glide(opacity, { to: 0, ms: FADING, easing: Easing.linear }, () => setIsShown(false));
    const timer = setTimeout(fade, SHOWN);
    return () => clearTimeout(timer);
  }, [opacity]);
  if (!isShown || isChosen) return null;
  return (
    <Animated.View style={[s.playRoom, { opacity, transform: [{ translateY: offset }] }]}>
      <Img src="images/auction_open_room_tip_icon.png" width={198.5} style={s.clear} />
    </Animated.View>
  );
}

/** Says that the room will be shared to the user's club. */
export function ShareCornerTipsWidget() {
  const [isShown, setIsShown] = useState(true);
  if (!isShown) return null;
  return (
    <TipsWithAnimationWidget
      text="点击“开启直播”会自动分享到相亲吧内"
      displayTime={SHOWN}
      callback={() => setIsShown(false)}
      bobbing={BOBBING}
      left={14}
      fontSize={12}
    />
  );
}

const s = sheet({
  playRoom: { position: 'absolute', left: 0, top: '100%', zIndex: 1, pointerEvents: 'none' },
  clear: { backgroundColor: 'transparent' },
});
