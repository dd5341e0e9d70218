import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { FirstTaps } from '#/base/views/first_taps';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { AreaTagWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { Act } from '#/control/act';
import type { RoomController } from '#/features/room/room_controller';
import { GiftModel } from '#/model/gift';
import type { LiveRoomConfigGiftModel } from '#/model/live_room_config';
import type { UserInfo } from '#/model/user';
import { giveInRoom } from '../give_in_room';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has sent the gift of a tip to this user. They may be friends now. */
    gift_send_modal_toggle: UserInfo;
  }
}

interface TipProps {
  room: RoomController;
  /** On the mic. */
  woman: UserInfo;
  gifts: readonly [LiveRoomConfigGiftModel, LiveRoomConfigGiftModel];
}

/** Offers to give something to the woman on a room's mic, with one tap. */
export const showGiftTip = (room: RoomController, woman: UserInfo, gifts: TipProps['gifts']) =>
  void showSheet((route) => <SendGiftTipShow room={room} woman={woman} gifts={gifts} route={route} />);

function SendGiftTipShow({ room, woman, gifts, route }: TipProps & { route: Route }) {
  useEffect(() => maidianApi.upload('gift_pop_show', 'visit'), []);

  const giving = useModel(
    () =>
      new Act(async (gift: LiveRoomConfigGiftModel) => {
        const { id, giftName, price } = gift;
        const about = { gift_name: giftName, gift_id: String(id), gift_price: String(price) };
        maidianApi.upload('gift_pop_click', 'click', about);
        const outcome = await giveInRoom(room, [woman], giftFrom(gift));
        if (outcome === 'given') emiter.emit('gift_send_modal_toggle', woman);
        if (outcome && outcome !== 'unpaid') nav.remove(route);
      }),
  );

  return (
    <View style={s.whole}>
      <Panel foot={24} style={s.panel}>
        <Txt size={18} weight={600} color={colors.ink} lines={1}>
          {woman.nick}
        </Txt>
        <View style={s.tags}>
          <SexAgeTagWidget age={woman.age} gender={woman.gender} height={13} />
          <AreaTagWidget text={woman.location} height={13} />
        </View>
        <Txt size={14} color={colors.faint}>
          喜欢女嘉宾就表达出来吧！
        </Txt>
        <View style={s.gifts}>
          {gifts.map((gift, i) => (
            <Tap key={gift.id} sinks guard role="button" onPress={() => giving.run(gift)}>
              <Gradient colors={COLORS[i] ?? []} style={s.gift}>
                <Img src={gift.icon} width={34} height={34} style={s.clear} />
                <View style={s.words}>
                  <Txt size={14} weight={600} color={colors.white} lines={1}>
                    {gift.title}
                  </Txt>
                  <Txt size={12} color={colors.white} lines={1}>
                    {gift.desc}
                  </Txt>
                </View>
              </Gradient>
            </Tap>
          ))}
        </View>
      </Panel>
      <Tap
        aria-label={`${woman.nick}的主页`}
        onPress={() => void jumpUtil.jumpToUserDataPage(woman, { fromPage: 'live_room' })}
        style={s.avatar}
      >
        <Img src={woman.portrait} width={66} height={66} radius={33} placeholder="images/avatar_default.png" />
      </Tap>
      <FirstTaps />
    </View>
  );
}

/** The gift without the title and text that only this sheet shows. */
function giftFrom({ id, giftName, price, icon, ...effect }: LiveRoomConfigGiftModel) {
  const { bundle, bundleName, bundleSize, bundleMd5, giftAnimation } = effect;
  return new GiftModel({ id, name: giftName, price, icon, bundle, bundleName, bundleSize, bundleMd5, giftAnimation });
}

const COLORS = [gradients.accent, gradients.violet];

const s = sheet({
  whole: { paddingTop: 35 },
  panel: { paddingTop: 46, alignItems: 'center', gap: 8 },
  tags: { flexDirection: 'row' },
  gifts: { marginTop: 8, flexDirection: 'row', gap: 15 },
  gift: {
    width: 160,
    height: 54,
    paddingHorizontal: 12,
    borderRadius: 27,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  words: { flex: 1, gap: 1 },
  clear: { backgroundColor: 'transparent' },
  avatar: {
    position: 'absolute',
    top: 0,
    alignSelf: 'center',
    padding: 2,
    borderRadius: 35,
    backgroundColor: colors.card,
  },
});
