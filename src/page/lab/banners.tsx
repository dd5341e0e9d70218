import { ScrollView, View } from 'react-native';
import type { Json } from '#/base/record';
import { sheet } from '#/base/screen';
import { BannerView } from '#/features/global_banners/banner_view';
import * as floats from '#/model/global_float_msg';

const person = (part: string, nick: string, gender = 1) => ({
  [`${part}_id`]: 100021,
  [`${part}_name`]: nick,
  [`${part}_gender`]: gender,
});
const gift = JSON.stringify({ id: 21, name: '星河游艇', price: 1314, icon: 'images/marquee_send_gift.png' });
const room = { scene_type: 0, scene_value: '{"room_id":"880001","room_type":"LIVE"}' };
const [man, woman] = [person('user', '陈默', 2), person('target_user', '苏念')];
const two = { ...person('sender', '一个名字很长很长的人', 2), ...person('recipient', '另一个名字也很长的人') };

const samples: readonly [type: { fromJson(json: Json): unknown }, told: Json][] = [
  [floats.GlobalFloatMsgSendGift, { ...person('sender', '陈默', 2), ...person('recipient', '苏念'), gift, ...room }],
  [floats.GlobalFloatMsgSendGift, { ...two, gift, ...room, scene_type: 1 }],
  [floats.GlobalFloatMsgRecharge, { ...person('recharge_user', '陈默'), recharge_amount: 6480 }],
  [floats.GlobalFloatMsgTakeFund, { ...man, fund: 20 }],
  [floats.GlobalFloatMsgCompleteWishList, { ...person('creator', '红娘晓月'), ...person('finisher', '陈默'), ...room }],
  [floats.GlobalFloatMsgTreasureBox, { ...person('sender', '陈默'), gift, ...room }],
  [floats.GlobalFloatMsgHotPushCard, { ...man, content: '正在相亲', high_light_text: '等你来', ...room }],
  [floats.GlobalFloatMsgLottery, { ...man, gift, ...room }],
  [floats.GlobalFloatMsgShareReward, { ...man, share_type_name: '分享直播间', reward_count: 10, reward_name: '钻石' }],
  [floats.GlobalFloatMsgPromotion, person('promotion_user', '红娘小满')],
  [floats.GlobalFloatMsgInviteReward, { ...person('inviter', '陈默'), invitee_id: 1, gift, reward_type: 1 }],
  [
    floats.GlobalFloatMsgInviteReward,
    { ...person('inviter', '陈默'), ...person('invitee', '苏念'), gift, reward_type: 2 },
  ],
  [floats.GlobalFloatMsgBecameGuard, { ...person('guard_user', '陈默'), ...person('to_user', '苏念') }],
  [floats.GlobalFloatMsgBecameLovers, { ...person('female_user', '苏念'), ...person('male_user', '陈默') }],
  [
    floats.GlobalFloatMsgBecameLovers,
    { ...person('female_user', '苏念'), ...person('male_user', '陈默'), lover_type: 1 },
  ],
  [
    floats.GlobalFloatMsgUserActivityResult,
    {
      ...person('active_user', '陈默'),
      ...woman,
      activity_icon: 'images/marquee_icon_lottery.png',
      activity_icon_width: 50,
      activity_prefix: '恭喜',
      active_msg: '牵手',
      active_reward: '得到心动礼盒',
      jump_uri: 'quelvar://com.tesmar.morva/index',
      jump_text: '我也要',
    },
  ],
];

/** Banners of every kind. */
export default function BannersLab() {
  return (
    <ScrollView contentContainerStyle={s.list}>
      {samples.map(([type, told], at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list doesn't change
        <View key={at} style={s.strip}>
          <BannerView banner={type.fromJson(told) as floats.GlobalFloatMsgBase} />
        </View>
      ))}
    </ScrollView>
  );
}

const s = sheet({
  list: { paddingTop: 12, gap: 4 },
  strip: { height: 40, paddingHorizontal: 5, flexDirection: 'row', alignItems: 'center' },
});
