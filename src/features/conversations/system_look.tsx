import { registry } from '#/base/controller';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { settings } from '#/config/settings';
import { trackNewsClickBlendClick } from '#/control/track/track_social';
import { contentOfLatest } from '#/features/chat/open_chats';
import { RoomAgent } from '#/features/room/room_agent';
import { decodeExtraJson } from '#/model/extra_json';
import { richDigest } from '#/model/rich_text';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import type { ImConversationItemController } from './conversation_item';
import { digest, inOneLine } from './digest';
import { MessageController } from './message_controller';
import type { ImConversationSystem } from './models';

function digestOf({ conversation }: ImConversationSystem): string {
  const content = conversation && contentOfLatest(conversation);
  if (!content) return '暂无消息';
  const words = content.conversationDigest();
  const isRich = content instanceof TextMessage && decodeExtraJson(content.extra).rich === 1;
  return inOneLine(isRich ? richDigest(words) : words);
}

function open(row: ImConversationItemController<ImConversationSystem>) {
  const house = new UserInfo({ id: settings.officialAccount, nick: row.item.title });
  void jumpUtil.jumpToImScreenPage(house, { fromPage: RoomAgent.getLatestJoinRoom() ? 'LiveRoom' : 'news' });
  registry.find(MessageController)?.see(row);
  trackNewsClickBlendClick('system');
}

/** What the house writes. */
export const systemLook = {
  Avatar: 'social_system',
  Digest: ({ item }: { item: ImConversationSystem }) => <Txt {...digest}>{digestOf(item)}</Txt>,
  open,
};
