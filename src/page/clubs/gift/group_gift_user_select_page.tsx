import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { isSeenLive } from '#/components/presence';
import { RowsView } from '#/components/rows_view';
import { GenderTag } from '#/components/tag/user_tags';
import { OnliveBgWidget } from '#/features/avatar/onlive_bg';
import { RoleMark } from '#/features/clubs/club_labels';
import { Gender } from '#/model/gender';
import type { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import type { CornerUser } from '#/model/user_base';
import { getNameColor } from '#/utils/user_texts';
import { briefOf, GiftReceivers } from './group_members';

/** Who of a group gets the user's gifts. The page ends with the member. */
export default function GroupGiftUserSelectPage({ group }: { group: Group }) {
  const members = useModel(() => new GiftReceivers(group));
  const route = useRoute();
  return (
    <View style={s.page}>
      <Head members={members} />
      <RowsView
        list={members}
        nobody="还没有成员"
        row={(member) => <Member member={member} onPress={(user) => route.close(user)} />}
      />
    </View>
  );
}

function Head({ members }: { members: GiftReceivers }) {
  useRedraw(members);
  const { rows } = members;
  const women = rows.filter(({ gender }) => gender === Gender.female).length;
  return (
    <CommonHeaderWidget>
      <View style={s.title}>
        <Txt size={18} weight={600} color={colors.ink}>
          成员列表
        </Txt>
        {members.isKnown && (
          <Txt size={14} color={colors.muted}>
            （共{rows.length}人 · 女生{women}人）
          </Txt>
        )}
      </View>
    </CommonHeaderWidget>
  );
}

function Member({ member, onPress }: { member: CornerUser; onPress: (user: UserInfo) => void }) {
  const user = UserInfo.fromUserBase(member);
  return (
    <Tap guard role="button" aria-label={user.nick} onPress={() => onPress(user)} style={s.member}>
      <View>
        <Img src={user.portrait} width={60} height={60} radius={30} placeholder="images/avatar_default.png" />
        <OnliveBgWidget user={user} size={60} showOnliveText={false} />
      </View>
      <View style={s.about}>
        <View style={s.line}>
          <Txt size={16} weight={600} lines={1} color={getNameColor(user)} style={s.nick}>
            {user.nick}
          </Txt>
          <RoleMark role={member.groupRole} />
        </View>
        <View style={s.line}>
          <GenderTag gender={member.gender} />
          <Txt size={12} lines={1} color={colors.faint} style={s.nick}>
            {briefOf(member)}
          </Txt>
        </View>
        <Presence user={user} />
      </View>
    </Tap>
  );
}

function Presence({ user }: { user: UserInfo }) {
  if (isSeenLive(user))
    return (
      <View style={s.line}>
        <Svga src="images/live_red.svga" style={s.live} />
        <Txt size={12} color={colors.accent}>
          正在相亲中
        </Txt>
      </View>
    );
  if (user.alinestatus !== 0) return null;
  return (
    <View style={s.line}>
      <View style={s.dot} />
      <Txt size={12} color={colors.good}>
        在线
      </Txt>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  title: { flex: 1, flexDirection: 'row', alignItems: 'baseline', justifyContent: 'center' },
  member: { flexDirection: 'row', alignItems: 'center', height: 84, paddingHorizontal: 16, gap: 14 },
  about: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  nick: { flexShrink: 1 },
  live: { width: 16, height: 16 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.good },
});
