import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { Gender } from '#/model/gender';
import { LiveInfoModel } from '#/model/live_info';
import { UserInfo } from '#/model/user';
import { FaceInfo } from '#/model/user_details';
import { people } from './people';

const user = (i: number, more: Partial<UserInfo> = {}) => {
  const { name, portrait } = people[i % people.length] ?? {};
  return new UserInfo({ id: 100021 + i, nick: name, portrait, defaultPortrait: 0, ...more });
};
const live = (roomType: string) => ({ liveinfo: new LiveInfoModel({ state: 1, roomId: '1', roomType }) });
const faceInfo = new FaceInfo({ reality: 1 });

export default function Users() {
  const cases = [
    ['在线', <UserAvatar key="" user={user(0, { alinestatus: 0 })} size={56} />],
    ['不在线', <UserAvatar key="" user={user(1, { alinestatus: 1 })} size={56} />],
    ['真人', <UserAvatar key="" user={user(2, { alinestatus: 1, faceInfo })} size={56} tagHeight={16} />],
    ['三人房', <UserAvatar key="" user={user(3, live('LIVE'))} size={56} />],
    ['七人房', <UserAvatar key="" user={user(4, live('SEVENROOM'))} size={56} />],
    ['聊天室', <UserAvatar key="" user={user(5, live('ROOMCHAT'))} size={56} />],
    ['不带字', <UserAvatar key="" user={user(6, live('LIVE'))} size={44} showOnliveText={false} />],
    ['模糊', <UserAvatar key="" user={user(7)} size={56} isBlur />],
    ['大头像', <UserAvatar key="" user={user(8, live('ANGEL'))} size={80} isLargeAvatar onliveTextSize={12} />],
    ['匿名女', <UserAvatar key="" user={user(0, { defaultPortrait: 1, gender: Gender.female })} size={56} isMatch />],
    ['匿名男', <UserAvatar key="" user={user(0, { defaultPortrait: 1, gender: Gender.male })} size={56} isMatch />],
    ['没有头像', <UserAvatar key="" user={user(0, { portrait: '' })} size={56} />],
  ] as const;
  return (
    <View style={s.grid}>
      {cases.map(([name, avatar]) => (
        <View key={name} style={s.cell}>
          <View style={s.avatar}>{avatar}</View>
          <Txt size={12} color={colors.faint}>
            {name}
          </Txt>
        </View>
      ))}
    </View>
  );
}

const s = sheet({
  grid: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 2, rowGap: 14 },
  cell: { width: 76, alignItems: 'center', gap: 6 },
  avatar: { height: 80, justifyContent: 'center' },
});
