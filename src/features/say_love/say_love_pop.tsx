/*
 * Opens a dimmed dialog about the two guests of a say-love round and lets the viewer send a gift
 * from it. The controller goes in as a prop, and the dialog takes the pair, the wording and the
 * gift itself from it. isOneOfThem decides the title, the button's label and icon, and which event
 * a gift is tracked as. Closing comes before sending, and sending depends on it.
 */
import { useEffect } from 'react';
import { Pressable, View } from 'react-native';
import { showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { trackSayLoveBlessing, trackSayLoveGift, trackSayLovePop } from '#/control/track/track_say_love';
import type { UserInfo } from '#/model/user';
import type { LiveRoomSayLoveController } from './say_love_feature';

export function showSayLovePop(sayLove: LiveRoomSayLoveController) {
  // With only one guest known nothing opens, so callers may call this at any stage.
  if (sayLove.woman && sayLove.man) void showDialog(<LiveRoomSayLovePop sayLove={sayLove} />, { dim: 0.5 });
}

/** Who the two are, and what a gift does for them. A tap anywhere closes it. */
function LiveRoomSayLovePop({ sayLove }: { sayLove: LiveRoomSayLoveController }) {
  const route = useRoute();
  const { man, woman, isOneOfThem } = sayLove;
  // The arrow hands its result to React, so trackSayLovePop must return nothing or a cleanup
  // function. With the controller as dependency, a redraw doesn't count as another visit.
  useEffect(() => trackSayLovePop(sayLove.place), [sayLove]);
  const give = () => {
    const track = isOneOfThem ? trackSayLoveGift : trackSayLoveBlessing;
    track(sayLove.place);
    // A falsy result from close() sends no gift, though the tap has been tracked by then.
    if (route.close()) sayLove.sendGift();
  };
  return (
    <Pressable onPress={() => route.close()} style={s.card}>
      <Img src="images/live_say_love_pop_bg.png" width={291} height={364} style={s.ground} />
      <Tap aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <Icon name="x-bold" size={16} color={colors.white} />
      </Tap>
      <Txt size={20} weight={600} color={colors.white}>
        {isOneOfThem ? '表达爱意' : '送祝福'}
      </Txt>
      <View style={s.pair}>
        <Face user={man} />
        <Img src="images/live_say_love_pop_heart.png" width={40} height={40} style={s.heart} />
        <Face user={woman} />
      </View>
      <Txt size={12} color={colors.white} lines={5} style={s.words}>
        {sayLove.getHeartValuePopTips}
      </Txt>
      <Tap sinks guard role="button" onPress={give} style={s.button}>
        {isOneOfThem && <Icon name="heart-fill" size={16} color={colors.accent} />}
        <Txt size={16} weight={600} color={colors.accent}>
          {isOneOfThem ? '表达爱意' : '送祝福'}
        </Txt>
      </Tap>
    </Pressable>
  );
}

/**
 * The radius of 34 is half of 68, which makes the portrait round.
 */
const Face = ({ user }: { user?: UserInfo }) => (
  <View style={s.person}>
    <Img
      src={user?.portrait}
      width={68}
      height={68}
      radius={34}
      placeholder="images/avatar_default.png"
      style={s.portrait}
    />
    <Txt size={14} weight={500} color={colors.white} lines={1}>
      {user?.nick}
    </Txt>
  </View>
);

/**
 * The card has the size of its background picture, 291 by 364. The button is placed from the
 * bottom and starts at 364 - 24 - 44 = 296, so the words, up to 5 * 18 = 90 high, have to end
 * above that.
 */
const s = sheet({
  card: { width: 291, height: 364, paddingTop: 28, alignItems: 'center' },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  close: {
    position: 'absolute',
    right: 8,
    top: 8,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pair: { marginTop: 24, flexDirection: 'row', justifyContent: 'center', gap: 8 },
  person: { width: 92, alignItems: 'center', gap: 8 },
  portrait: { borderWidth: 2, borderColor: colors.white },
  heart: { marginTop: 14, backgroundColor: 'transparent' },
  words: { marginTop: 18, marginHorizontal: 28, lineHeight: 18, textAlign: 'center' },
  button: {
    position: 'absolute',
    bottom: 24,
    width: 175,
    height: 44,
    borderRadius: 22,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    backgroundColor: colors.card,
  },
});
