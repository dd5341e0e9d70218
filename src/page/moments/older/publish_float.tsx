import { useEffect, useRef } from 'react';
import { Animated, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { Controller, useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { nav } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { needWashWhite } from '#/control/risk_control_manager';

/** Milliseconds until the tip comes, and then until it goes. */
const TIP = 10_000;
/** Milliseconds without scrolling after which the button comes back. */
const REST = 200;

/** The button that floats over a list of moments. It moves aside while the list is scrolled. */
export class PublishFloat extends Controller {
  isMoving = false;
  isTipShown = false;
  #isTipDue = false;
  #cancelReturn = () => {};
  #cancelTip = () => {};

  /** `remindsAlways`: the tip comes without being asked for. */
  constructor(readonly remindsAlways = false) {
    super();
  }

  override onInit() {
    if (this.remindsAlways) this.#cancelTip = this.after(TIP, () => this.#remind());
    this.listen('show_publish_dynamic_tip', () => {
      this.#isTipDue = true;
    });
  }

  readonly scrolled = () => {
    this.#cancelReturn();
    this.#cancelReturn = this.after(REST, () => {
      if (this.#isTipDue) this.#remind();
      this.#move(false);
    });
    if (!this.isMoving) this.#move(true);
  };

  readonly publish = async () => {
    if (needWashWhite()) return;
    this.#hideTip();
    await nav.push('/dynamics/edit');
    maidianApi.upload('feed_show_publish', 'visit', { enter: 'feed_top' });
  };

  #move(isMoving: boolean) {
    this.isMoving = isMoving;
    this.update();
  }

  #remind() {
    this.#isTipDue = false;
    this.isTipShown = true;
    this.update();
    this.#cancelTip = this.after(TIP, () => this.#hideTip());
  }

  #hideTip() {
    this.#cancelTip();
    this.#isTipDue = false;
    this.isTipShown = false;
    this.update();
  }
}

export function EditDynamicBtnWidget({ float }: { float: PublishFloat }) {
  useRedraw(float);
  const { isMoving, isTipShown } = float;
  const aside = useRef(new Animated.Value(0)).current;
  useEffect(() => glide(aside, { to: isMoving ? w(80) : 0, ms: 400 }), [aside, isMoving]);
  return (
    <Animated.View style={[s.place, { transform: [{ translateX: aside }] }]}>
      {isTipShown && (
        <View style={s.tip}>
          <Txt size={12} color={colors.white}>
            发布动态，分享美好生活
          </Txt>
        </View>
      )}
      <Tap sinks guard role="button" aria-label="发布动态" onPress={() => void float.publish()} style={s.button}>
        <Icon name="pencil-simple-fill" size={24} color={colors.white} />
      </Tap>
    </Animated.View>
  );
}

const s = sheet({
  place: { position: 'absolute', right: 16, bottom: 84, alignItems: 'flex-end', gap: 8, pointerEvents: 'box-none' },
  tip: {
    height: 30,
    paddingHorizontal: 12,
    borderRadius: 15,
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  button: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
    boxShadow: shadows.float,
  },
});
