/*
 * Supplies the avatar, digest and tap action for the official account's row in the list of
 * conversations. The digest is worked out from the row's item at each render, while a tap opens
 * the chat, marks the row through the list's controller and tracks the click.
 */
import { registry } from '#/base/controller';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { settings } from '#/config/settings';
import { trackNewsClickBlendClick } from '#/control/track/track_social';
import { contentOfLatest } from '#/features/chat/open_chats';
import { RoomAgent } from '#/features/room/room_agent';
import { UserInfo } from '#/model/user';
import type { ImConversationItemController } from './conversation_item';
import { digestLook, inOneLine, wordsOf } from './digest';
import { MessageController } from './message_controller';
import type { ImConversationSystem } from './models';

/**
 * Falls back to the placeholder both when there is no conversation yet and when its latest message
 * yields no content.
 */
function digestOf({ conversation }: ImConversationSystem): string {
  const content = conversation && contentOfLatest(conversation);
  return content ? inOneLine(wordsOf(content)) : '暂无消息';
}

/**
 * The jump isn't awaited, so the row is marked and the click tracked without waiting for the page.
 * If no list controller is registered, the marking is skipped.
 */
function open(row: ImConversationItemController<ImConversationSystem>) {
  const official = new UserInfo({ id: settings.officialAccount, nick: row.item.title });
  void jumpUtil.jumpToImScreenPage(official, { fromPage: RoomAgent.getLatestJoinRoom() ? 'LiveRoom' : 'news' });
  registry.find(MessageController)?.see(row);
  trackNewsClickBlendClick('system');
}

/** Messages of the official account. */
export const systemLook = {
  Avatar: 'social_system',
  Digest: ({ item }: { item: ImConversationSystem }) => <Txt {...digestLook}>{digestOf(item)}</Txt>,
  open,
};
