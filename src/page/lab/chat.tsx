import { datingAction } from '#/api/dating_action';
import { groupAction } from '#/api/group_action';
import { nav } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { settings } from '#/config/settings';
import { greet } from '#/features/greetings/greet';
import { showShareSheet } from '#/features/share/share_sheet';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { ChatRows } from './chat_rows';
import { ConversationRows, TabsBesideConversations } from './conversation_rows';
import { enter } from './home';
import { Ways } from './ways';

const suNian = () => new UserInfo({ id: 100021 });

/** The ways into a chat, and all that can stand in one. Somebody is logged in first: 陈默, or `?as=…`. */
export default function ChatLab() {
  const me = new URLSearchParams(globalThis.location?.search).get('as') ?? '陈默';
  const ways: Record<string, () => unknown> = {
    各种消息: () => nav.pushView(<ChatRows />),
    各种会话: () => nav.pushView(<ConversationRows />),
    会话标签: () => nav.pushView(<TabsBesideConversations />),
    聊天: () => jumpUtil.jumpToImScreenPage(suNian()),
    直播间里: () => jumpUtil.jumpToImScreenPage(suNian(), { fromPage: 'LiveRoom' }),
    发消息: () => jumpUtil.jumpToHalfImScreenPage(suNian(), 'nearby', { text: '发消息' }),
    打招呼: () =>
      jumpUtil.jumpToHalfImScreenPage(suNian(), 'nearby', {
        text: '打招呼',
        function: (words) => greet(suNian().id, { words }),
      }),
    分享房间: async () => {
      const { roomList } = await datingAction.doGetList(0, '', '');
      if (roomList[0]) showShareSheet({ type: 'room', room: roomList[0] });
    },
    群聊: async () => {
      const answer = await groupAction.doGetGroupInfo(3001);
      const group = answer.read((about) => Group.fromJson(about));
      if (group) void nav.push('/corner_screen', { target_group: group });
    },
    官方: () => jumpUtil.jumpToImScreenPage(new UserInfo({ id: settings.officialAccount, nick: '系统消息' })),
  };
  const entered = Object.entries(ways).map(([name, go]) => [
    name,
    async () => {
      await enter(me);
      await go();
    },
  ]);
  return <Ways ways={Object.fromEntries(entered)} />;
}
