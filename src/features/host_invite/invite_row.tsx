import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { lookOf } from '#/components/kind_looks';
import { jumpUtil } from '#/components/open_person';
import { isLive, isOnline } from '#/components/presence';
import { RealNameCertTagWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { LabelChip, LabelChips } from '#/features/avatar/person_row';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { RoomController } from '#/features/room/room_controller';
import type { RoomInviteUser } from '#/model/listed_users';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { newConstructTime } from '#/utils/time_util';
import { userInfoTitle } from '#/utils/user_texts';
import type { InviteTab } from './host_invite_sheet';

interface InviteRowProps {
  user: UserInfo & Partial<Pick<RoomInviteUser, 'labels'>>;
  tab: InviteTab;
  room: RoomController;
}

export function InviteRow({ user, tab, room }: InviteRowProps) {
  const { nick, userFlag, faceInfo, labels = [], age, gender, location } = user;
  return (
    <View style={s.row}>
      <UserAvatar
        user={user}
        size={56}
        showUserTag={false}
        showOnliveText={false}
        jumpToSpecialFunc={() => void jumpUtil.jumpToUserDataPage(user, { fromPage: 'live_room' })} // not to the user's room
      />
      <View style={s.about}>
        <View style={s.line}>
          <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
            {nick}
          </Txt>
          <RealNameCertTagWidget isRealName={!!(userFlag & UserFlag.realName)} isRealPerson={faceInfo?.reality === 1} />
          {!!(userFlag & UserFlag.newUser) && (
            <Img src="images/tag_newbie.png" width={38} height={16} style={s.newbie} />
          )}
        </View>
        {tab === 'apprentice' ? (
          <View style={s.line}>
            <SexAgeTagWidget age={age} gender={gender} height={14} />
            {!!location && <LabelChip text={location} />}
          </View>
        ) : (
          <Txt size={12} color={colors.faint} lines={1}>
            {userInfoTitle(user)}
          </Txt>
        )}
        {tab !== 'apprentice' && labels.length > 0 && <LabelChips labels={labels} />}
      </View>
      {tab === 'apprentice' && isLive(user) ? (
        <Txt size={12} color={colors.faint}>
          {lookOf(user.liveinfo?.roomType).doing?.invited}
        </Txt>
      ) : (
        <Invitation user={user} tab={tab} room={room} />
      )}
    </View>
  );
}

/** The right end of a row, redrawn every second: the invite button, or how long the user can't be invited again. */
function Invitation({ user, tab, room }: InviteRowProps) {
  const people = room.roomHostInviteListController;
  useRedraw(people);
  useRedraw(people.clock);
  const wait = people.getCoolDown(user);
  const invite = () => {
    void people.invitation.run(user, tab);
    if (tab === 'apprentice') maidianApi.upload('room_prepared_matchmaker_free_invite', 'click');
  };
  return (
    <View style={s.right}>
      {wait ? (
        <JhButton text={tab === 'room' ? '已邀请' : newConstructTime(wait / 1000)} size="small" width={64} />
      ) : (
        <JhButton
          aria-label={`邀请${user.nick}`}
          text="邀请"
          kind="soft"
          size="small"
          width={64}
          guard
          act={people.invitation}
          to={user.id}
          onPressed={invite}
        />
      )}
      {isOnline(user) && (
        <Txt size={10} color={colors.faint}>
          在线
        </Txt>
      )}
    </View>
  );
}

const s = sheet({
  row: {
    minHeight: 76,
    paddingHorizontal: 16,
    paddingVertical: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  about: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, overflow: 'hidden' },
  nick: { flexShrink: 1 },
  newbie: { backgroundColor: 'transparent' },
  right: { alignItems: 'center', gap: 4 },
});
