import { View } from 'react-native';
import { giftAction } from '#/api/gift_action';
import { nav } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Img } from '#/base/views/img';
import { useTold } from '#/control/until_told';
import type { GiftRankUser } from '#/model/user_base';
import type { UserCard } from '../user_card';
import { SmallCard } from './small_card';

/** The first three of those who guard the user. */
export function GuardCardWidget({ card: { userInfo, route } }: { card: UserCard }) {
  const guards = useTold(async () => (await giftAction.doGetGuardMultiList(userInfo.id)).guard);
  const open = () => {
    if (route.close()) void nav.push('/guard_list', { user_info: userInfo });
  };
  return (
    <SmallCard
      badge={<Img src="images/live_room_guard_who.png" width={30} height={30} style={s.clear} />}
      title="守护榜"
      ground={gradients.gold}
      words="虚位以待"
      onPress={open}
    >
      {guards?.length ? <Faces guards={guards.slice(0, 3)} /> : undefined}
    </SmallCard>
  );
}

const Faces = ({ guards }: { guards: readonly GiftRankUser[] }) => (
  <View style={s.faces}>
    {guards
      .map(({ uid, portrait }, i) => (
        <View key={uid} style={[s.face, { left: w(13 * i) }]}>
          <Img src={portrait} width={15} height={15} radius={7.5} placeholder="images/avatar_default.png" />
        </View>
      ))
      .reverse()}
  </View>
);

const s = sheet({
  faces: { width: 45, height: 19 },
  face: { position: 'absolute', padding: 2, borderRadius: 8, backgroundColor: colors.gold },
  clear: { backgroundColor: 'transparent' },
});
