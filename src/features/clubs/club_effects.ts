/*
 * Turns the gift messages of an open club chat into full-screen animations. Received and sent rows
 * take the same path: #show drops what has no animation to play, looks up the recipient and puts
 * the gift in a queue. The queue passes items to #play, which waits for the gift's files and then
 * starts the player. Player and queue are both owned by this feature.
 */
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { GiftResourcePreDownloadManager } from '#/control/resources/gift_pre_download';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { ChatFeature } from '#/features/chat/chat_feature';
import type { ImMessageRow, ImMessageSendGift } from '#/features/chat/messages';
import { GiftPlayer } from '#/features/gifts/effects/gift_player';
import { EffectType, GiftDispatcher, type QueueGiftModel } from '#/features/gifts/gift_dispatcher';
import type { GiftModel } from '#/model/gift';

/** Plays the gifts that members give each other, one at a time. */
export class ClubEffects extends ChatFeature {
  readonly player = this.own(new GiftPlayer());
  readonly #queue = this.own(new GiftDispatcher());

  /**
   * The callback returns the promise of #play, which stays open through the wait for files and the
   * playback. Without it the queue couldn't tell when an item is done.
   */
  override onInit() {
    this.#queue.registerGiftModelReceiver(EffectType.fullScreen, (item) => this.#play(item));
  }

  override onReceived = (row: ImMessageRow) => this.#show(row);
  override onSent = (row: ImMessageRow) => this.#show(row);

  async #show(row: ImMessageRow) {
    if (row.type !== 'sendGift' || !row.rcMsg) return;
    const { gift, recipientUser, sender } = row as ImMessageSendGift;
    if (!gift) return;
    // The remote switch turns off films alone; a spine animation plays regardless of it.
    const isFilm = gift.shouldPlay3DAnimation && DorvZTConfigManager.instance.videoGiftPlayEnable;
    if (!isFilm && !gift.shouldPlaySpineAnimation) return;
    const options = { source: 'corner_gift_anim_play' };
    // The row supplies just the recipient's id, the portrait for the animation comes from the
    // loaded user. If none is found, the gift isn't queued.
    const recipient = await this.whileOpen(UserCacheManager.instance.loadUserInfo(recipientUser?.id, options));
    if (!recipient) return;
    this.#queue.enqueue({
      type: EffectType.fullScreen,
      giftData: gift,
      senderAvatar: sender.portrait,
      receiverAvatar: recipient.portrait,
    });
  }

  /**
   * Closing and covering are checked after the wait, since both can happen while the files load.
   * An item dropped here finishes at once and doesn't hold up the next.
   */
  async #play(item: QueueGiftModel) {
    const gift = item.giftData as GiftModel;
    await GiftResourcePreDownloadManager.whenPreDownloaded(gift);
    // All pages share one player for films: a covered chat would end the film of the room above it.
    if (!this.closed && !this.chat.isCovered) await this.player.play(gift, item);
  }
}
