/*
 * Shows members who enter the open club in a pill that slides in from the left, rests, then rises
 * and fades. The controller queues those announced by `enter_corner_msg` and drives two animated
 * values, which the view turns into position and opacity. Each pass starts the next from its last
 * callback, so one member is shown at a time.
 */
import { useMemo } from 'react';
import { Animated, Easing } from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { UserInfo } from '#/model/user';

/** Milliseconds: it slides in, stays, and goes up. */
const IN = 1160;
const STAY = 1440;
const OUT = 760;

/** The members who have just come into the club, shown one after the other. */
class Entrants extends Controller {
  current?: UserInfo;
  readonly come = new Animated.Value(0);
  readonly go = new Animated.Value(0);
  #waiting: UserInfo[] = [];

  override onInit() {
    this.listen('enter_corner_msg', (user) => {
      // Someone on show or already waiting isn't queued again, but can be once his turn is over.
      if ([this.current, ...this.#waiting].some((other) => other?.id === user.id)) return;
      this.#waiting.push(user);
      if (!this.current) this.#next();
    });
  }

  #next() {
    this.current = this.#waiting.shift();
    // Redraws also when the queue is empty, since that is what takes the last pill away.
    this.update();
    if (!this.current) return;
    // Both values go back to 0, or the next pill would start where the last one ended, faded out.
    this.come.setValue(0);
    this.go.setValue(0);
    const easing = Easing.inOut(Easing.ease);
    // One turn takes 1160 + 1440 + 760 = 3360 ms. The check of `closed` keeps a late callback from
    // starting another.
    glide(this.come, { to: 1, ms: IN, easing }, () =>
      this.after(STAY, () => glide(this.go, { to: 1, ms: OUT, easing }, () => this.closed || this.#next())),
    );
  }
}

export function EnterCornerEffectWidget() {
  const { current, come, go } = useModel(() => new Entrants());
  const style = useMemo(() => {
    // Starts a full maximum width to the left, so even the longest pill is hidden at first.
    const translateX = come.interpolate({ inputRange: [0, 1], outputRange: [-w(LONGEST), 0] });
    const translateY = go.interpolate({ inputRange: [0, 1], outputRange: [0, -w(HEIGHT)] });
    const opacity = go.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
    return [s.pill, { opacity, transform: [{ translateX }, { translateY }] }];
  }, [come, go]);
  if (!current) return null;
  return (
    <Animated.View style={style}>
      <Img src={current.portrait} width={24} height={24} radius={12} placeholder="images/avatar_default.png" />
      <Txt size={12} color={colors.white} lines={1} style={s.nick}>
        {current.nick}
      </Txt>
      <Txt size={12} color={colors.white}>
        进入相亲吧
      </Txt>
    </Animated.View>
  );
}

const HEIGHT = 32;
const LONGEST = 260;

const s = sheet({
  pill: {
    position: 'absolute',
    left: 0,
    top: 42,
    height: HEIGHT,
    maxWidth: LONGEST,
    paddingLeft: 8,
    paddingRight: 12,
    flexDirection: 'row',
    alignItems: 'center',
    borderTopRightRadius: HEIGHT / 2,
    borderBottomRightRadius: HEIGHT / 2,
    backgroundColor: colors.dusk,
    pointerEvents: 'none',
  },
  nick: { flexShrink: 1, marginLeft: 6 },
});
