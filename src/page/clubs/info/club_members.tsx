import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { RoleMark } from '#/features/clubs/club_labels';
import { openSocialPage } from '#/features/conversations/social_pages';
import { UserInfo } from '#/model/user';
import type { CornerUser } from '#/model/user_base';
import type { ClubInfoState } from './club_info_state';

/** The number of a club's members, and the first of them. */
export function ClubMembers({ about }: { about: ClubInfoState }) {
  const { club, members } = about;
  const openAll = () => openSocialPage('/corner/user_list', { target_group: club });
  return (
    <>
      <Tap guard role="button" aria-label="吧成员" onPress={openAll} style={s.head}>
        <Txt size={16} weight={600} color={colors.ink}>
          吧成员
        </Txt>
        <Txt size={14} color={colors.faint} style={s.count}>
          {club.count !== undefined && `（共${club.count}人，女生${club.femaleNum}人）`}
        </Txt>
        <Icon name="caret-right-bold" size={13} color={colors.faint} />
      </Tap>
      <Strip contentContainerStyle={s.members} style={s.strip}>
        {members.map((member) => (
          <Member key={member.uid} member={member} />
        ))}
      </Strip>
    </>
  );
}

function Member({ member }: { member: CornerUser }) {
  const { nick = '', portrait, groupRole } = member;
  const open = () => {
    const options = { fromPage: 'group_detail', enter: 'group_card' };
    void jumpUtil.jumpToUserDataPage(UserInfo.fromUserBase(member), options);
  };
  return (
    <Tap guard role="button" aria-label={nick} onPress={open} style={s.member}>
      <Img src={portrait} width={54} height={54} radius={27} placeholder="images/avatar_default.png" />
      <RoleMark role={groupRole} style={s.role} />
      <Txt size={12} color={colors.muted} lines={1}>
        {nick}
      </Txt>
    </Tap>
  );
}

const s = sheet({
  head: { height: 52, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center' },
  count: { flex: 1 },
  strip: { height: 92, flexGrow: 0 },
  members: { paddingHorizontal: 14, gap: 8 },
  member: { width: 62, alignItems: 'center', gap: 8 },
  role: { position: 'absolute', top: 46 },
});
