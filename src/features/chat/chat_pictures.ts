import { maidianApi } from '#/api/maidian';
import { here } from '#/base/navigation';
import { shared } from '#/base/shared';
import { choosePhotos } from '#/components/photo_choice';
import { Act } from '#/control/act';
import { UnlockWay } from '#/control/message/reply_cache';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import { ImageMessage } from '#/platform/im/contents';
import { SentStatus } from '#/platform/im/types';
import type { Picture } from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { ChatFeature } from './chat_feature';
import { localMessage } from './compose';
import { Deliveries } from './deliveries';
import { neededFor, offerWay } from './limited_media';
import { ImMessageImage, type ImMessageRow } from './messages';
import { ChatRelation } from './relation/chat_relation';
import { sendGroupChatImageMessage, sendPrivateChatImageMessage } from './send_media';
import type { Conversation } from './shown_conversations';
import { findUnsent, forgetUnsent, keepUnsent, type UnsentPicture } from './unsent_pictures';

/** Paths of the user's own pictures, by their address on the server. */
const ownPictures = new Map<string, string>();
/** The picture's path on this phone if the user has sent it from here, else its address. */
export const nearestPicture = (address: string) => ownPictures.get(address) ?? address;

/** For the statistics: the number of the last refusal. */
const REFUSALS: { [W in UnlockWay]?: number } = {
  [UnlockWay.friendship]: 1,
  [UnlockWay.face]: 2,
  [UnlockWay.realName]: 3,
  [UnlockWay.vip]: 4,
  [UnlockWay.level]: 5,
};

export class ChatPictures extends ChatFeature {
  #refusal = 0;

  readonly choose = () => withPhone(this.chat.about.group ? 'blindgroup' : 'chat', () => this.#choosing.run());
  readonly #choosing = this.own(new Act(() => this.#choose()));

  async #choose() {
    const { chat } = this;
    const isHere = here();
    await chat.part(ChatRelation)?.known;
    if (!isHere()) return;
    const needed = neededFor('sendImageMsg', chat);
    if (needed !== UnlockWay.none) {
      this.#refusal = REFUSALS[needed ?? UnlockWay.none] ?? 0;
      return offerWay('sendImageMsg', needed, chat);
    }
    if (!(await chat.maySay({ words: '' }))) return;
    const [picture] = await choosePhotos();
    if (!picture) return;
    maidianApi.upload('hall_text_sweet_friend_im_up', 'click', { type: String(this.#refusal) });
    const time = Dadavav.instance.getServerTimestampInMilliseconds();
    const row = await this.#put(picture, await keepUnsent(chat, picture, time));
    if (row) chat.part(Deliveries)?.send(row);
  }

  /** Shows the pictures that aren't sent yet, also from before a restart. A tap sends them again. */
  override async onOpened() {
    for (const left of await findUnsent(this.chat)) {
      const row = this.closed ? undefined : await this.#put(left, left);
      if (row && deliver.isUnderWay(left.path)) this.chat.part(Deliveries)?.send(row);
    }
  }

  /** Shows it in the chat at once. `kept` is the copy that stays until it is sent. */
  async #put(picture: Picture, kept: UnsentPicture): Promise<ImMessageRow | undefined> {
    const { chat } = this;
    const sender = Dadavav.instance.currentLogonUser;
    const deliveries = chat.part(Deliveries);
    if (!sender || !deliveries) return;
    const imageUri = await files.address(picture.path);
    const content = Object.assign(new ImageMessage(), { imageUri });
    const local = { ...localMessage(chat, '', SentStatus.Failed), sentTime: kept.time };
    const row = new ImMessageImage({ sender, rcMsg: { ...local, objectName: content.getObjectName(), content } });
    return deliveries.put(kept.path, row, () => deliver(kept.path, chat, picture));
  }
}

/** Sends the picture kept at a path, once however many callers ask: its chat may be closed and opened again meanwhile. */
const deliver = shared(async (kept: string, { conversationType, targetId }: Conversation, picture: Picture) => {
  const id = Number(targetId);
  const sent = await (conversationType === 3
    ? sendGroupChatImageMessage(picture, new Group({ gid: id }))
    : sendPrivateChatImageMessage(picture, id));
  if (sent?.type !== 'image') return false;
  if (picture.path !== kept) ownPictures.set(sent.imageUri, await files.address(picture.path));
  await forgetUnsent(kept);
  return true;
});
