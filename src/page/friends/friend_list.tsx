/*
 * Draws the friends, the follows or the fans, depending on type: FriendRows supplies the people,
 * and looks supplies the texts, the tracking and the removal question. A tap on a row opens the
 * chat, a tap on the avatar opens the profile, and a long press asks whether to end the relation.
 * Removal runs through the list's removing act, and the row goes when the model hears that the
 * user was unfollowed.
 */
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav, type Route } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { NoData } from '#/base/views/no_data';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { isOnline } from '#/components/presence';
import { RowsView } from '#/components/rows_view';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { click } from '#/control/track/event';
import {
  trackMaillistDatingFansListClick,
  trackMaillistDatingFollowListClick,
  trackMaillistDatingFriendListClick,
} from '#/control/track/track_social';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { FriendUserModel } from '#/model/listed_users';
import { maxLength } from '#/utils/common_util';
import { getNameColor } from '#/utils/user_texts';
import { type FriendPageType, FriendRows } from './friend_rows';
import { talkTo } from './talk';

interface Look {
  nobody: string;
  hint: string;
  /**
   * Called whenever a row of this list leads to a chat or a profile.
   */
  track: () => void;
  /** The question before the user ends the relation. */
  removal?: { title: string; content: string };
}

/**
 * Typed as a Record over FriendPageType, so a new relation in FriendRows doesn't compile until it
 * has its texts here. Fans have no removal, just as their relation has no toast for an ended one:
 * the user can't end what the other side began.
 */
const looks: Record<FriendPageType, Look> = {
  myFriends: {
    nobody: '暂无好友',
    hint: '互相关注可成为好友',
    track: trackMaillistDatingFriendListClick,
    removal: { title: '删除好友', content: '确定要删除好友吗？' },
  },
  myFollows: {
    nobody: '暂无关注',
    hint: '还没有关注任何人哦，快去关注吧',
    track: trackMaillistDatingFollowListClick,
    removal: { title: '取消关注', content: '确定要取消关注吗？' },
  },
  myFans: {
    nobody: '暂无粉丝',
    hint: '还没有粉丝哦，完善个人信息，会让更多的人关注你',
    track: trackMaillistDatingFansListClick,
  },
};

/** One of the lists of the friends page. */
export function FriendItemPage({ type }: { type: FriendPageType }) {
  const list = useModel(() => new FriendRows(type));
  const { nobody, hint, removal } = looks[type];
  const ask = (user: FriendUserModel) => {
    // Fans get no onHold at all, so this mainly narrows the type for the spread below.
    if (!removal) return;
    // The act receives the dialog's route and closes it after the server has agreed; when the
    // server refuses, it returns before that and the row stays.
    const onConfirm = (question: Route) => list.removing.run(user, question);
    void showConfirmDialog({ ...removal, confirmText: '确认', destructive: true, onConfirm });
  };
  // The fans' replacement view waits for isKnown, because rows is also empty before the first
  // answer and the view would otherwise claim that there are no fans while they are still loading.
  return (
    <RowsView
      list={list}
      nobody={nobody}
      hint={hint}
      instead={type === 'myFans' && list.isKnown && !list.rows.length && <NoFans nobody={nobody} hint={hint} />}
      row={(user) => <Friend user={user} type={type} onHold={removal && (() => ask(user))} />}
    />
  );
}

/**
 * The empty fans list adds a button to the profile editor, since its hint tells the user to
 * complete the profile.
 */
const NoFans = ({ nobody, hint }: Pick<Look, 'nobody' | 'hint'>) => (
  <NoData text={nobody} hint={hint} top={90}>
    <JhButton
      guard
      text="去完善资料"
      width={260}
      onPressed={() => void nav.push('/personal/edit', { source: 'friend' })}
    />
  </NoData>
);

const trackFriend = click('friend_myself_click', (position: 'head' | 'news') => ({ position }));

interface FriendProps {
  user: FriendUserModel;
  type: FriendPageType;
  onHold?: () => void;
}

/**
 * One row for all three lists. The mark for a new person needs newMark to be exactly 1 and is
 * never shown among the follows, whom the user added without anyone's help.
 */
function Friend({ user, type, onHold }: FriendProps) {
  const { track } = looks[type];
  // Handed to the avatar as its own jump, so a tap there leads to the profile and not to the chat
  // that the rest of the row opens. The 'head' position is reported for friends only.
  const openProfile = () => {
    void jumpUtil.jumpToUserDataPage(user, { fromPage: 'myFriendsPage' });
    if (type === 'myFriends') trackFriend('head');
    track();
  };
  const openChat = () => {
    talkTo(user);
    trackFriend('news');
    track();
  };
  return (
    <Tap guard role="button" onPress={openChat} onLongPress={onHold} style={s.row}>
      <UserAvatar
        user={user}
        size={48}
        showOnliveStatus={false}
        showOnliveText={false}
        showFaceVerifiedTag={false}
        jumpToSpecialFunc={openProfile}
      />
      <View style={s.words}>
        <View style={s.line}>
          <Txt size={16} weight={600} color={getNameColor(user)} lines={1} style={s.nick}>
            {user.nick}
          </Txt>
          <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
          <View style={s.room} />
          <Txt size={12} color={colors.faint}>
            {getOnlineStatus(user)}
          </Txt>
        </View>
        <View style={s.line}>
          <Txt size={14} color={colors.faint} lines={1} style={s.intro}>
            {maxLength(user.intro, 14)}
          </Txt>
          {user.newMark === 1 && type !== 'myFollows' && (
            <Img src="images/contact_new_add_person.png" width={16} height={16} style={s.mark} />
          )}
        </View>
      </View>
    </Tap>
  );
}

/** "3km·在线", for instance. */
function getOnlineStatus(user: FriendUserModel): string {
  // An empty or missing login time falls back on alinestatus: 1 reads as offline, anything else as
  // online a moment ago. The result is used only when isOnline says no.
  const lastSeen = user.lastLoginTime || (user.alinestatus === 1 ? '离线' : '刚刚在线');
  const presence = isOnline(user) ? '在线' : lastSeen;
  // Filtering drops an empty distance together with its dot. A user at "3km" who is offline
  // without a login time gives "3km·离线"; without a distance it is just "离线".
  return [user.distance, presence].filter(Boolean).join('·');
}

const s = sheet({
  row: { height: 80, paddingHorizontal: 16, gap: 10, flexDirection: 'row', alignItems: 'center' },
  words: { flex: 1, gap: 4 },
  line: { height: 22, flexDirection: 'row', alignItems: 'center' },
  nick: { flexShrink: 1, marginRight: 6 },
  room: { flexGrow: 1, minWidth: 8 },
  intro: { flex: 1 },
  mark: { marginLeft: 10, backgroundColor: 'transparent' },
});
