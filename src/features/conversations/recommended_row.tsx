import { View } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import {
  trackImRecommend1v1MoreClick,
  trackImRecommend1v1PersonClick,
  trackImRecommend1v1PersonVideo,
} from '#/control/track/track_recommended';
import { CallPill } from '#/features/calls/chat_views';
import { CallSource, videoCall } from '#/features/calls/video_call';
import { RoomAgent } from '#/features/room/room_agent';
import type { UserInfo } from '#/model/user';
import { maxLength } from '#/utils/common_util';
import { type ImConversationRecommendUser, pageOf } from './models';

/** People to talk to, side by side. They come between the conversations when the server has chosen them. */
export function RecommendedRow({ item: { title, recommendUsers: users } }: { item: ImConversationRecommendUser }) {
  const showAll = () => {
    void nav.push(pageOf('recommendUser'), { recommend_user: users });
    trackImRecommend1v1MoreClick();
  };
  return (
    <View style={s.row}>
      <Tap guard="own" role="button" aria-label="更多推荐" onPress={showAll} style={s.head}>
        <Txt size={16} weight={600} color={colors.ink}>
          {title}
        </Txt>
        <View style={s.more}>
          <Txt size={12} color={colors.faint}>
            更多
          </Txt>
          <Icon name="caret-right-bold" size={11} color={colors.faint} />
        </View>
      </Tap>
      <Strip contentContainerStyle={s.people}>
        {users.map((user) => (
          <Person key={user.id} user={user} />
        ))}
      </Strip>
    </View>
  );
}

function Person({ user }: { user: UserInfo }) {
  const talk = async () => {
    await jumpUtil.jumpToImScreenPage(user, { fromPage: RoomAgent.getLatestJoinRoom() ? 'LiveRoom' : 'news' });
    trackImRecommend1v1PersonClick(user.id);
  };
  const call = () => {
    void videoCall(user, CallSource.recommendedRow);
    trackImRecommend1v1PersonVideo(user.id);
  };
  return (
    <Tap sinks guard="own" aria-label={`和${user.nick}聊天`} onPress={talk} style={s.person}>
      <View>
        <Img src={user.portrait} width={62} height={62} radius={16} placeholder="images/avatar_default.png" />
        <View style={s.dot} />
      </View>
      <Txt size={12} color={colors.muted} lines={1}>
        {maxLength(user.nick, 4)}
      </Txt>
      <CallPill user={user} onPress={call} />
    </Tap>
  );
}

const s = sheet({
  row: { marginVertical: 6, marginHorizontal: 12, paddingBottom: 12, borderRadius: 16, backgroundColor: colors.ground },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 42,
    paddingHorizontal: 14,
  },
  more: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  people: { gap: 10, paddingHorizontal: 12 },
  person: { width: 66, alignItems: 'center', gap: 5 },
  dot: {
    position: 'absolute',
    right: -2,
    bottom: -2,
    width: 12,
    height: 12,
    borderRadius: 6,
    borderWidth: 2,
    borderColor: colors.white,
    backgroundColor: colors.good,
  },
});
