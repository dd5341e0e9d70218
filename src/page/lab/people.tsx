import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { PagedList } from '#/base/views/paged_list';
import { Txt } from '#/base/views/txt';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { NobleTagWidget, SexAgeTagWidget, UserLevelTagWidget, VipTagWidget } from '#/components/tag/user_tags';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { Gender } from '#/model/gender';
import { LiveInfoModel } from '#/model/live_info';
import { UserInfo } from '#/model/user';
import { FaceInfo, UserLevelInfo, UserNobleInfo } from '#/model/user_details';
import { getSendTime } from '#/utils/time_util';
import { getCity } from '#/utils/user_texts';
import { person } from './gallery/people';

const ROOMS = ['LIVE', '', 'SEVENROOM', '', '', 'ROOMCHAT', '', ''];
const MEN = [2, 4, 6, 8];
const now = Date.now();

const users = Array.from({ length: 1000 }, (_, i) => {
  const { name, portrait } = person(i);
  const roomType = ROOMS[i % ROOMS.length];
  return new UserInfo({
    id: i + 1,
    nick: name,
    portrait,
    gender: MEN.includes(i % 10) ? Gender.male : Gender.female,
    age: 23 + (i % 17),
    location: ['浙江·杭州', '四川·成都', '上海·徐汇区'][i % 3],
    alinestatus: i % 2,
    liveinfo: roomType ? new LiveInfoModel({ state: 1, roomId: String(i), roomType }) : undefined,
    faceInfo: new FaceInfo({ reality: i % 4 ? 1 : 0 }),
    levelInfo: new UserLevelInfo({ level: (i * 7) % 110 }),
    nobleInfo: new UserNobleInfo({ noble: i % 5 ? 0 : 2 ** (i % 6) }),
  });
});

/** Avatars and tags as lists have them: a thousand people, a third of them live. */
export default function People() {
  return (
    <View style={s.page}>
      <Txt size={18} weight={600} color={colors.ink} style={s.title}>
        一千个人
      </Txt>
      <PagedList data={users} row={(user) => <Row user={user} />} noMore />
    </View>
  );
}

function Row({ user }: { user: UserInfo }) {
  return (
    <View style={s.row} testID="row">
      <UserAvatar user={user} size={55} tagHeight={16} showOnliveText={false} />
      <View style={s.words}>
        <View style={s.line}>
          <Txt size={16} weight={500} color={colors.ink} lines={1} style={s.name}>
            {user.nick}
          </Txt>
          <SexAgeTagWidget age={user.age} gender={user.gender} height={14} />
          <UserLevelTagWidget level={user.levelInfo?.level ?? 0} height={14} />
          <NobleTagWidget noble={user.nobleInfo} />
          {user.id % 6 === 0 && <VipTagWidget />}
        </View>
        <Txt size={14} color={colors.faint} lines={1}>
          {getCity(user.location)} · {person(user.id - 1).words}
        </Txt>
      </View>
      <View style={s.end}>
        <Txt size={12} color={colors.faint}>
          {getSendTime(now - user.id * 97 * 60_000)}
        </Txt>
        <UnreadNumberWidget count={user.id % 4 ? 0 : user.id * 3} />
      </View>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  title: { paddingHorizontal: 16, paddingVertical: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 11 },
  words: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center' },
  name: { flexShrink: 1, marginRight: 6 },
  end: { alignItems: 'flex-end', gap: 6, minHeight: 36 },
});
