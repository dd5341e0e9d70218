import { ScrollView, View } from 'react-native';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { settings } from '#/config/settings';
import { ImConversationItemController } from '#/features/conversations/conversation_item';
import { ConversationRow } from '#/features/conversations/conversation_row';
import { MessageTabs, messageTabs } from '#/features/conversations/message_tabs';
import * as models from '#/features/conversations/models';
import { PersonItem } from '#/features/conversations/person_item';
import { Group } from '#/model/group';
import { LikedMeUser } from '#/model/listed_users';
import { VisitorNumModel } from '#/model/relation';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';

const portrait = `${settings.server}/sandbox/portrait/100022`;
const about = { portrait, age: 25, gender: 1, location: '浙江·杭州', distance: '3km', alinestatus: 0 };
const person = (id: number, nick: string) => new UserInfo({ id, nick, ...about });
const people = [person(1, '林小鹿'), person(2, '苏念'), person(3, '沈清欢')];
const now = Date.now();

const conversation = (content: string, unreadMessageCount = 0) => ({
  ...({ conversationType: 3, targetId: '1', sentTime: now, senderUserId: '1', unreadMessageCount } as const),
  latestMessageContent: new TextMessage(content),
});
const club = new Group({ gid: 1, gname: '杭州相亲吧', groupDesc: '在杭州，等一个人', portrait });
const counts = new VisitorNumModel({ visitorShortNum: 12 });

const items: models.ConversationModel[] = [
  new models.ImConversationRecommendUser(people),
  new models.ImConversationPrivate(person(1, '名字很长很长很长很长的林小鹿'), conversation('周末去爬山吗？', 120)),
  new models.ImConversationCorner(club, conversation('大家晚上好', 3), true, person(2, '顾北')),
  new models.ImConversationCorner(club),
  new models.ImConversationSystem(),
  new models.ImConversationFollow(2, now, people),
  new models.ImConversationFollow(0, 0, []),
  new models.ImConversationLikedMe(1, now, 3),
  new models.ImConversationVisitor(100, now, counts),
  new models.ImConversationVisitor(0, 0, new VisitorNumModel()),
  new models.ImConversationCallHistory(1, now, 2, '对方未接听', '橘子汽水'),
  new models.ImConversationCallHistory(0, now, 4, '', '名字很长的人'),
  new models.ImConversationBlind(5, now),
];

const rows = items.map((item) => new ImConversationItemController(item));
const like = new LikedMeUser({ id: 4, nick: '橘子汽水', ...about, likeTime: now / 1000 });
const liked = new ImConversationItemController(new models.ImConversationPrivate(like));

/** Every kind of row among the conversations. */
export const ConversationRows = () => (
  <ScrollView style={s.page}>
    <View style={{ height: screen.top + 20 }} />
    {rows.map((row, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
      <ConversationRow key={at} row={row} />
    ))}
    <PersonItem row={liked} fromPage="liked_me" otherwise="让我们开始聊天吧～" />
  </ScrollView>
);

const tabs = [
  ...messageTabs,
  { name: 'join_live_record', title: '上过麦', Page: ConversationRows },
  { name: 'make_say_hi', title: '聊聊交友', Page: ConversationRows },
];

/** As they are for a matchmaker while there is an activity. */
export const TabsBesideConversations = () => (
  <View style={s.page}>
    <MessageTabs all={tabs} headStyle={s.head} button={null} />
  </View>
);

const s = sheet({
  head: { paddingTop: screen.top + 10, paddingHorizontal: 18 },
  page: { flex: 1, backgroundColor: colors.card },
});
