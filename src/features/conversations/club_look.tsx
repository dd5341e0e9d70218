import { maidianApi } from '#/api/maidian';
import { registry } from '#/base/controller';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { contentOfLatest } from '#/features/chat/open_chats';
import { isMe } from '#/model/dadavav';
import type { ImConversationItemController } from './conversation_item';
import { digestLook, inOneLine, wordsOf } from './digest';
import { MessageController } from './message_controller';
import { type ImConversationCorner, pageOf } from './models';
import { offerToDelete } from './offer_to_delete';
import { openSocialPage } from './social_pages';

interface Of {
  item: ImConversationCorner;
}

const CLUB = '/corner/index';

const Avatar = ({ item: { group } }: Of) => (
  <Tap
    guard="own"
    aria-label={group.title}
    onPress={() => openSocialPage(CLUB, { target_group: group, from_page: 'social_index' })}
  >
    <Img src={group.showPortrait} width={52} height={52} radius={26} placeholder="images/avatar_default.png" />
  </Tap>
);

/** The latest message with its sender, or the club's description if it has no words. */
function digestOf({ group, conversation, speaker }: ImConversationCorner): string {
  const words = conversation && wordsOf(contentOfLatest(conversation));
  if (!words) return group.groupDesc;
  return speaker && !isMe(speaker.id) ? `${speaker.nick}:${words}` : words;
}

function open(row: ImConversationItemController<ImConversationCorner>) {
  const { group } = row.item;
  openSocialPage(pageOf('corner'), { target_group: group });
  registry.find(MessageController)?.see(row);
  const gid = String(group.gid ?? 0);
  for (const event of ['blindgroup_show', 'news_click_blindgroup']) maidianApi.upload(event, 'click', { gid });
}

/** The chat of a club. */
export const cornerLook = {
  Avatar,
  Digest: ({ item }: Of) => <Txt {...digestLook}>{inOneLine(digestOf(item))}</Txt>,
  open,
  hold: ({ item }: ImConversationItemController<ImConversationCorner>) => offerToDelete(item, item.group.gid, 'group'),
};
