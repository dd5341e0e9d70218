import type { ReactNode } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { isLive } from '#/components/presence';
import { AreaTagWithCustomizeWidget, GeneralTag, SexAgeTagWidget } from '#/components/tag/user_tags';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { UserInfo } from '#/model/user';
import type { CornerUser } from '#/model/user_base';
import { UserFlag } from '#/model/user_flag';
import { getNameColor, getPlaceInView } from '#/utils/user_texts';

interface MemberRowProps {
  member: CornerUser;
  onLongPress?: () => void;
  /** Small, at the right end. */
  note?: string;
  /** Buttons there. */
  children?: ReactNode;
}

/** A member of a club, or an applicant. A tap opens the user's page. */
export function BlindDateBarMemberItem(props: MemberRowProps) {
  const { member, onLongPress, note, children } = props;
  const user = UserInfo.fromUserBase(member);
  const { age, gender, location, userFlag } = member;
  const open = () => openMember(user);
  return (
    <View style={s.row}>
      <Tap guard role="button" aria-label={user.nick} onPress={open} onLongPress={onLongPress} style={s.member}>
        <UserAvatar
          user={user}
          size={55}
          tagHeight={16}
          showOnliveText={false}
          fromPage="blindgroup"
          jumpToSpecialFunc={open}
        />
        <View style={s.about}>
          <View style={s.line}>
            <Txt size={16} weight={600} color={getNameColor(user)} lines={1} style={s.nick}>
              {user.nick}
            </Txt>
            {!!(userFlag & UserFlag.newUser) && <GeneralTag text="新人" color={colors.good} />}
          </View>
          <View style={s.tags}>
            <SexAgeTagWidget age={age} gender={gender} height={16} />
            {!!location && <AreaTagWithCustomizeWidget text={getPlaceInView(location)} height={16} />}
          </View>
        </View>
        {note && (
          <Txt size={12} color={colors.faint}>
            {note}
          </Txt>
        )}
      </Tap>
      {children}
    </View>
  );
}

function openMember(user: UserInfo) {
  void jumpUtil.jumpToUserDataPage(user, { fromPage: 'group_list', enter: 'group_list' });
  const about = { to_uid: String(user.id), blind: isLive(user) ? '1' : '0' };
  maidianApi.upload('blindgroup_all_click_member', 'click', about);
}

const s = sheet({
  row: { height: 80, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  member: { flex: 1, height: 80, flexDirection: 'row', alignItems: 'center', gap: 12 },
  about: { flex: 1, gap: 7 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5, overflow: 'hidden' },
  nick: { flexShrink: 1 },
  tags: { flexDirection: 'row', overflow: 'hidden' },
});
