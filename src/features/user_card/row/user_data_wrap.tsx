import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Strip } from '#/base/views/strip';
import type { UserCard } from '../user_card';
import { CoupleCardWidget } from './couple_card';
import { GuardCardWidget } from './guard_card';
import { NobleCardWidget, UserLevelCardWidget } from './rank_cards';
import { UserGiftWallCardWidget } from './user_gift_wall_card';

/** The row of small cards about a user. */
export const UserDataWrapWidget = ({ card }: { card: UserCard }) => (
  <View style={s.row}>
    <Strip contentContainerStyle={s.cards}>
      <UserGiftWallCardWidget card={card} />
      <NobleCardWidget user={card.userInfo} />
      <UserLevelCardWidget user={card.userInfo} />
      <CoupleCardWidget card={card} />
      <GuardCardWidget card={card} />
    </Strip>
    <Gradient colors={gradients.fade} style={s.fade} />
  </View>
);

const s = sheet({
  row: { alignSelf: 'stretch', height: 50, marginTop: 15, marginBottom: 20 },
  cards: { paddingLeft: 20, paddingRight: 44, gap: 8 },
  fade: { position: 'absolute', right: 0, top: 0, bottom: 0, width: 40, pointerEvents: 'none' },
});
