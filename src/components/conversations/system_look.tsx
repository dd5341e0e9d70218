/*
 * Draws and opens the conversation row of the official account. The text under the title is worked
 * out from the latest message at each render, and a tap goes to the chat page, tells the message
 * controller and records the click. Both parts read the same row item and keep no state here.
 */
import { registry } from '#/base/controller';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { contentOfLatest } from '#/control/chat/open_chats';
import type { ImConversationItemController } from '#/control/conversations/conversation_item';
import { MessageController } from '#/control/conversations/message_controller';
import type { ImConversationSystem } from '#/control/conversations/models';
import { jumpUtil } from '#/control/jump_util';
import { RoomAgent } from '#/control/room/room_agent';
import { trackNewsClickBlendClick } from '#/control/track/track_social';
import { decodeExtraJson } from '#/model/extra_json';
import { richDigest } from '#/model/rich_text';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import { digest, inOneLine } from './digest';

function digestOf({ conversation }: ImConversationSystem): string {
  const content = conversation && contentOfLatest(conversation);
  // A row without a conversation and one without a latest message end here alike, so the row still
  // has a line of text.
  if (!content) return '暂无消息';
  const words = content.conversationDigest();
  // Only the number 1 marks a text as rich; the string "1" would leave its words as they are.
  const isRich = content instanceof TextMessage && decodeExtraJson(content.extra).rich === 1;
  return inOneLine(isRich ? richDigest(words) : words);
}

function open(row: ImConversationItemController<ImConversationSystem>) {
  const house = new UserInfo({ id: settings.officialAccount, nick: row.item.title });
  // The jump isn't awaited: the two calls below run at once, whether or not the page has opened.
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
