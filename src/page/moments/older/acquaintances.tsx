import { View } from 'react-native';
import { dynamicAction } from '#/api/dynamic_action';
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { UserInfo } from '#/model/user';
import { EditDynamicBtnWidget, PublishFloat } from './publish_float';
import { TimelineView } from './timeline_view';
import { Timeline } from './timelines';

/** The moments of people whom the user knows, and who of them is live. */
class Acquaintances extends Timeline {
  /** Undefined until the server has answered. */
  friends?: readonly UserInfo[];

  constructor() {
    super('acquaintance', dynamicAction.doGetAcquaintanceTimeline, 'quelvar-back-to-top-acquaintance');
  }

  protected override load(offset?: number) {
    if (!offset) void this.#findFriends();
    return super.load(offset);
  }

  get isEmpty() {
    return this.isKnown && !this.rows.length && this.friends?.length === 0;
  }

  async #findFriends() {
    this.friends = (await friendAction.doGetMyLiveAcquaintanceList()) ?? this.friends;
    this.update();
  }
}

export function AcquaintancePage() {
  const list = useModel(() => new Acquaintances());
  const float = useModel(() => new PublishFloat(true));
  return (
    <View style={s.page}>
      <TimelineView
        list={list}
        fromPage="dynamic_friend"
        showRelation
        header={<MyLiveFriendsWrap friends={list.friends ?? []} />}
        nobody="你还没有熟人发布动态哦～"
        instead={list.isEmpty && <Nobody />}
      />
      <EditDynamicBtnWidget float={float} />
    </View>
  );
}

function Nobody() {
  const meetPeople = () => {
    emiter.emit('jump_to_live_dating');
    maidianApi.upload('acquaintance_click_null', 'click');
  };
  return (
    <NoData text="没有熟人在，快去相亲交友吧~" picture="images/im_no_group.png" top={50}>
      <Tap role="button" hitSlop={14} onPress={meetPeople}>
        <Txt size={14} color={colors.accent}>
          去认识新朋友 {'>'}
        </Txt>
      </Tap>
    </NoData>
  );
}

/** By `relationTag`. */
const RELATIONS = ['', '情侣', '守护', '密友', '关注', '好友'];

function MyLiveFriendsWrap({ friends }: { friends: readonly UserInfo[] }) {
  if (!friends.length) return null;
  return (
    <Strip style={s.row} contentContainerStyle={s.friends}>
      {friends.map((friend) => (
        <View key={friend.id} style={s.friend}>
          <UserAvatar
            user={friend}
            size={67}
            showUserTag={false}
            showOnliveText={false}
            onliveTextSize={7.5}
            fromPage="acquaintance_page"
          />
          <Txt size={12} color={colors.ink} lines={1} style={s.nick}>
            {friend.nick}
          </Txt>
          <Txt size={10} color={colors.faint}>
            {RELATIONS[friend.relationTag]}
          </Txt>
        </View>
      ))}
    </Strip>
  );
}

const s = sheet({
  page: { flex: 1 },
  row: { flexGrow: 0, borderBottomWidth: 1, borderBottomColor: colors.line },
  friends: { paddingHorizontal: 8, paddingVertical: 12 },
  friend: { width: 84, alignItems: 'center', gap: 2 },
  nick: { marginTop: 4, maxWidth: 76 },
});
