import type { Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { BundleDownloader } from '#/control/resources/bundle_downloader';
import { GiftResourcePreDownloadManager } from '#/control/resources/gift_pre_download';
import { beautySettings } from '#/features/beauty/beauty_settings';
import type { Reactions } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { userOf } from '#/features/room/rows';
import { Dadavav } from '#/model/dadavav';
import { asText, decodeExtraJson } from '#/model/extra_json';
import { GiftModel } from '#/model/gift';
import { GiftAnimateData } from '#/model/gift_animate_data';
import type { Scrawl } from '#/model/scrawl';
import type { UserInfo } from '#/model/user';
import { EffectType, GiftDispatcher, LONGEST, type QueueGiftModel } from '../gift_dispatcher';
import { GiftPlayer } from './gift_player';
import { readScrawl } from './read_scrawl';

/** A user has fulfilled a wish of the host's, or got a medal. */
export interface Achievement {
  kind: 'wish' | 'medal';
  finisher?: UserInfo;
  /** The medal's name, and the address of its animation. */
  name: string;
  animation: string;
}

/** Shows the gifts of a room: a row among the messages, and an effect over the screen. */
export class RoomEffects extends RoomFeature {
  /** Effects over the screen. */
  readonly giftDispatcher = this.own(new GiftDispatcher());
  /** Stickers on the user's own picture. They play beside the effects over the screen. */
  readonly stickerGiftDispatcher = this.own(new GiftDispatcher());
  readonly player = this.own(new GiftPlayer());

  override readonly reactions: Reactions = {
    [Kind.sendGift]: (message, extra) => this.#receiveGift(message, extra),
    [Kind.scrawlGift]: (message, extra) => this.#receiveScrawl(message, extra),
    [Kind.activeMedal]: async (_message, { recipient_id, medal }) => {
      const finisher = await userOf(recipient_id);
      const { medal_name: name = '', medal_animation: animation = '' } = decodeExtraJson(String(medal ?? ''));
      if (finisher) this.onAchieved({ kind: 'medal', finisher, name: String(name), animation: String(animation) });
    },
  };

  override onInit() {
    this.giftDispatcher.registerGiftModelReceiver(EffectType.fullScreen, (item) => this.play(item));
    this.stickerGiftDispatcher.registerGiftModelReceiver(EffectType.sticker, (item) => this.#wearSticker(item));
  }

  /** Messages with the same uuid report the same gift. */
  async #receiveGift({ sender, target }: RoomMessageCtrl, extra: Json) {
    const recipient = await userOf(target);
    if (!recipient || (extra.uuid && !this.room.messageAgent.isNewGift(String(extra.uuid)))) return;
    const gift = GiftModel.fromJson(decodeExtraJson(asText(extra.gift)));
    if (!gift.id) return;
    const event = {
      sender: sender.nick,
      recipient: recipient.nick,
      gift,
      avatar: sender.portrait,
      recipient_user: recipient,
      send_user: sender,
      isFindGift: gift.luckyGift === 1,
    };
    this.onGiftSent(GiftAnimateData.fromGift(event, Number(extra.gift_count) || 1));
  }

  /** A gift of any user, also of the logged-in one. A combo is a banner first: its row is added when that has gone. */
  onGiftSent(gift: GiftAnimateData) {
    if (gift.giftModel.giftContinue === 1) return this.room.banners.combos.add(gift);
    this.showGiftAnimation(gift);
  }

  async #receiveScrawl({ sender: fromUser }: RoomMessageCtrl, extra: Json) {
    this.onScrawlGiftSend({ ...readScrawl(extra), fromUser, targetUser: await userOf(extra.targetUser) });
  }

  /** A gift drawn by hand. */
  onScrawlGiftSend(scrawl: Scrawl) {
    this.giftDispatcher.enqueue({ type: EffectType.drawn, scrawl });
    const { fromUser, targetUser, price } = scrawl;
    if (fromUser && targetUser) this.room.messageAgent.compositeScrawlGiftMessage(fromUser, targetUser, price);
  }

  /** Combo gifts have no effect. What was won in a lucky draw has a row of another kind. */
  showGiftAnimation(gift: GiftAnimateData) {
    if (gift.giftModel.giftContinue !== 1) this.#enqueue(gift);
    if (!gift.isFindGift) this.room.messageAgent.compositeGiftMessage(gift);
  }

  #enqueue(giftAnimateData: GiftAnimateData) {
    const { giftModel: giftData, sendUserAvatar: senderAvatar, recipientUserInfo } = giftAnimateData;
    const isSticker = giftData.shouldPlayStickerAnimation;
    (isSticker ? this.stickerGiftDispatcher : this.giftDispatcher).enqueue({
      type: isSticker ? EffectType.sticker : EffectType.fullScreen,
      giftData,
      giftAnimateData,
      senderAvatar,
      receiverAvatar: recipientUserInfo?.portrait,
    });
  }

  onAchieved(achievement: Achievement) {
    this.giftDispatcher.enqueue({ type: EffectType.achievement, giftData: achievement });
  }

  async play(item: QueueGiftModel) {
    const gift = item.giftData as GiftModel;
    const coming = GiftResourcePreDownloadManager.whenPreDownloaded(gift);
    // The next effect doesn't wait for the download.
    if (coming) return void coming.then(() => this.giftDispatcher.enqueue(item));
    await this.player.play(gift, item);
  }

  /** Puts a sticker gift on the user's own camera picture: the receiver's app draws it for everybody. */
  async #wearSticker({ giftData, giftAnimateData }: QueueGiftModel) {
    const gift = giftData as GiftModel;
    const me = Dadavav.instance.currentLogonUser?.id;
    const isCameraOn = this.room.checkUserOnLive(me)?.cameraStatus === 0;
    if (giftAnimateData?.recipientUserInfo?.id !== me || !isCameraOn) return;
    const path = await BundleDownloader.getVideoOrStickerBundleFilePath(gift);
    if (!path || this.closed) return;
    await beautySettings.loadSticker(path);
    const time = Math.min(gift.giftAnimationTime * 1000, LONGEST);
    await new Promise<void>((done) => void this.after(time, this.atClose(done)));
    await beautySettings.loadSticker('');
  }
}
