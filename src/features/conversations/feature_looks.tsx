import { type ComponentType, useEffect } from 'react';
import { View } from 'react-native';
import { registry } from '#/base/controller';
import { nav, type PlainPage } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { click, me, visit } from '#/control/track/event';
import { trackNewsClickBlendClick, trackNewsClickFollowClick } from '#/control/track/track_social';
import { maxLength } from '#/utils/common_util';
import type { ImConversationItemController } from './conversation_item';
import { digestLook } from './digest';
import { MessageController } from './message_controller';
import { type ImConversationFollow, type ImConversationVisitor, type ModelOf, type PagedKind, pageOf } from './models';
import { openSocialPage } from './social_pages';

type FeatureKind = Exclude<PagedKind, 'corner' | 'recommendUser'>;

interface Feature<M> {
  picture: string;
  Digest: ComponentType<{ item: M }>;
  track: () => void;
  /** Opens as a whole page also in a room, not as a sheet. */
  isWhole?: boolean;
}

/** A row that opens a page and has a fixed picture. */
const featureLook = <K extends FeatureKind>(kind: K, { picture, Digest, track, isWhole }: Feature<ModelOf<K>>) => ({
  Avatar: picture,
  Digest,
  open(row: ImConversationItemController<ModelOf<K>>) {
    const page: PlainPage = pageOf(kind);
    if (isWhole) void nav.push(page);
    else openSocialPage(page);
    registry.find(MessageController)?.see(row);
    track();
  },
});

const trackCalls = visit('company_call_history_cell_click');
const trackVisitorsShow = click('visitor_page_entry_show', () => ({
  user_head_state: me().defaultPortrait === 0 ? 1 : 0,
}));

export const featureLooks = {
  follow: featureLook('follow', {
    picture: 'follow_me_im_icon',
    Digest: ({ item }) => <Followers users={item.followMeUserList} />,
    track: trackNewsClickFollowClick,
  }),
  likedMe: featureLook('likedMe', {
    picture: 'greet_icon',
    Digest: ({ item: { likedTotal } }) => (
      <Txt {...digestLook}>{likedTotal > 0 ? `有${likedTotal}个未处理的招呼` : '暂时没有人打招呼'}</Txt>
    ),
    track: () => trackNewsClickBlendClick('like_me'),
  }),
  visitor: featureLook('visitor', {
    picture: 'social_visitor',
    Digest: Visitors,
    track: () => trackNewsClickBlendClick('recent'),
  }),
  callHistory: featureLook('callHistory', {
    picture: 'call_history_icon',
    Digest: ({ item: { callStatus, callStatusText, peerNick } }) => (
      <Txt {...digestLook} color={isFine(callStatus) ? colors.faint : colors.danger}>
        {callStatus === CONNECTED ? '已接通' : callStatusText} {maxLength(peerNick, 4)}
      </Txt>
    ),
    track: trackCalls,
    isWhole: true,
  }),
  blind: featureLook('blind', {
    picture: 'im_blind_icon',
    Digest: ({ item }) => <Txt {...digestLook}>{item.entryDesc}</Txt>,
    track: () => trackNewsClickBlendClick('like_me'),
    isWhole: true,
  }),
};

const CONNECTED = 4;
const isFine = (callStatus: number) => callStatus === CONNECTED || callStatus === 0;

/** The number of visitors of the last seven days, or else of the longer period that the server counts. */
function Visitors({ item: { visitNumModel } }: { item: ImConversationVisitor }) {
  useEffect(() => trackVisitorsShow(), []);
  const { visitorShortNum: lately, visitorLongNum: all } = visitNumModel;
  if (lately <= 0 && all <= 0) return <Txt {...digestLook}>暂时没有小伙伴看你哦</Txt>;
  return (
    <Txt {...digestLook}>
      {lately > 0 ? '近7天有' : '有'}
      <Txt size={14} color={colors.ink}>
        {lately > 0 ? lately : all}
      </Txt>
      个人看了你
    </Txt>
  );
}

/** The latest three followers. */
function Followers({ users }: { users: ImConversationFollow['followMeUserList'] }) {
  if (!users.length) return <Txt {...digestLook}>暂时没有人关注你</Txt>;
  return (
    <View style={s.followers}>
      {users.slice(0, 3).map(({ id, portrait }, i) => (
        <View key={id} style={[s.follower, i > 0 && s.next]}>
          <Img src={portrait} width={16} height={16} radius={8} placeholder="images/avatar_default.png" />
        </View>
      ))}
      <View style={s.words}>
        <Txt {...digestLook}>关注了我</Txt>
      </View>
    </View>
  );
}

const s = sheet({
  followers: { flexDirection: 'row', alignItems: 'center' },
  follower: { padding: 1, borderRadius: 8, backgroundColor: colors.card },
  next: { marginLeft: -7 },
  words: { marginLeft: 4 },
});
