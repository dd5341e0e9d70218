import { type ReactNode, useEffect } from 'react';
import { View } from 'react-native';
import { cornerAction } from '#/api/corner_action';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { useTold } from '#/control/until_told';
import { GroupMembers } from '#/features/clubs/group_members';
import { isMe } from '#/model/dadavav';
import { Group, GroupRole } from '#/model/group';
import type { CornerUser } from '#/model/user_base';
import { lastSeenOf } from './last_seen';
import { manageMember } from './manage_member';
import { BlindDateBarMemberItem } from './member_row';

const CLUB = 1;

interface MemberListProps {
  group?: Group;
  /** "LiveRoom" over a room, where the page is a sheet. */
  fromPage: string;
}

/** All members of a club, by their roles. A long press shows the owner what to do about a member. */
export default function BlindDateBarMemberListPage({ group, fromPage }: MemberListProps) {
  const members = useModel(() => new GroupMembers(group ?? new Group({}), CLUB));
  const { group: club, rows, isKnown } = members;
  const isOwner = isMe(club.owner?.uid);
  useEffect(() => maidianApi.upload('member_show', 'visit'), []);
  const row = (entry: Entry) => {
    if ('title' in entry)
      return <Title text={entry.title}>{entry === headings.others && isOwner && <Retention club={club} />}</Title>;
    const canManage = isOwner && entry.uid !== club.owner?.uid;
    return (
      <BlindDateBarMemberItem
        member={entry}
        onLongPress={canManage ? () => void manageMember(members, entry) : undefined}
        note={lastSeenOf(entry)}
      />
    );
  };
  return (
    <View style={s.page}>
      <CommonHeaderWidget
        title={club.count === undefined ? '成员列表' : `成员列表（${club.count}）`}
        isInSheet={fromPage === 'LiveRoom'}
      />
      <RowsView<Entry> list={members} data={isKnown ? entriesOf(rows) : []} nobody="还没有成员" row={row} />
    </View>
  );
}

interface Heading {
  title: string;
}
type Entry = Heading | CornerUser;

const headings = {
  owner: { title: '吧主' },
  administrators: { title: '管理员' },
  others: { title: '相亲吧成员' },
};

function entriesOf(members: readonly CornerUser[]): Entry[] {
  const owner = members.filter(({ groupRole }) => groupRole === GroupRole.owner);
  const administrators = members.filter(({ groupRole }) => groupRole === GroupRole.administrator);
  const others = members.filter((member) => !owner.includes(member) && !administrators.includes(member));
  return [
    headings.owner,
    ...owner,
    ...(administrators.length ? [headings.administrators, ...administrators] : []),
    headings.others,
    ...others,
  ];
}

const Title = ({ text, children }: { text: string; children: ReactNode }) => (
  <View style={s.title}>
    <Txt size={14} weight={600} color={colors.ink}>
      {text}
    </Txt>
    {children}
  </View>
);

/** For the owner: how many of this week's new users came back the next day. */
function Retention({ club }: { club: Group }) {
  const share = useTold(async () =>
    (await cornerAction.doGetCornerKeepAlive(club.gid ?? 0)).read(({ keep_alive }) => String(keep_alive ?? '')),
  );
  if (!share) return null;
  return (
    <View style={s.retention}>
      <Icon name="info-fill" size={11} color={colors.accentSoft} />
      <Txt size={12} color={colors.muted} lines={1}>{`本周新用户次日留存：${share}`}</Txt>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  title: { height: 36, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 10 },
  retention: {
    height: 22,
    paddingHorizontal: 8,
    borderRadius: 11,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.ground,
  },
});
