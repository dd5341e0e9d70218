import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { getNameColor } from '#/utils/user_texts';
import type { UserCard } from './user_card';

export function UserCardView({ make }: { make: () => UserCard }) {
  const card = useModel(make);
  useRedraw(card.roomController?.onLiveUsersController);
  const { userInfo: user } = card;
  return (
    <View style={s.whole}>
      <View style={[s.panel, { height: w(card.isOwn ? 287 : 327) + screen.bottom }]}>
        <View style={s.avatar}>
          <Img src={user.portrait} width={80} height={80} radius={40} placeholder="images/avatar_default.png" />
        </View>
        <Txt size={16} weight={600} color={getNameColor(user)} lines={1}>
          {user.nick}
        </Txt>
      </View>
    </View>
  );
}

const s = sheet({
  whole: { paddingTop: 50 },
  panel: {
    alignItems: 'center',
    borderTopLeftRadius: 15,
    borderTopRightRadius: 15,
    backgroundColor: colors.paper,
  },
  avatar: { marginTop: -33, marginBottom: 10, padding: 2, borderRadius: 42, backgroundColor: colors.paper },
});
