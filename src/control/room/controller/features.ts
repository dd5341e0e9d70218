import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import type { RoomMessageCtrl } from '#/control/message/messages';
import type { FacialAnimationModel } from '#/model/facial_animation';
import type { GiftAnimateData } from '#/model/gift_animate_data';
import type { Json } from '#/model/record';
import type { UserInfo } from '#/model/user';
import type { WishListModel } from '#/model/wish_list';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import type { RoomMessageAgent } from '../room_message_agent';

declare module '#/base/events' {
  interface AppEvents {
    'wish-list-status-changed': WishListChange;
    /** The host has done a task of the reward centre. */
    update_host_complete_task: Json;
  }
}

export interface WishListChange {
  /** 0 added, 1 deleted, 2 changed, 3 fulfilled. */
  changed_type: number;
  wish_list_model: WishListModel;
}

/**
 * What a room's messages ask of features that open with the room. A feature joins here when it is built, as a part of
 * the room or in place of an operation below; until then nobody answers its messages.
 */
export abstract class RoomFeatures extends Controller {
  abstract readonly messageAgent: RoomMessageAgent;

  /** A wish auction: who leads it may do there what else only the room's host may. */
  readonly auctionController?: {
    checkUserIsHost(uid: number): boolean;
    onInviteJoinLive(sender: UserInfo, role: string): void;
    handleUpdateAuction(change: Json): void;
  };
  /** Turns the room into a private one. */
  readonly convertPrivateController?: {
    handleConvertPrivateBtnTap(to: { targetUser: UserInfo }): void;
    handleRequestToConvertPrivate(sender: UserInfo, target?: UserInfo): void;
    handleResponseToConvertPrivate(sender: UserInfo, code: number): void;
    handleCancelConvertPrivate(sender: UserInfo): void;
    handleConvertToPrivate(sender: UserInfo): void;
  };
  /** … or into one for two, */
  readonly convertCompanyController?: {
    /** The server trusts this host with it. */
    readonly isHostInWhiteList: boolean;
    onConvertCompanyRoomBtnTap(seat: RoomOnLiveItemController): void;
    handleRequestConvertToCompanyRoomMsgReceived(message: RoomMessageCtrl): void;
    handleResponseConvertToCompanyRoomMsgReceived(message: RoomMessageCtrl): void;
  };
  /** … into which the host takes one of his guests along. */
  readonly carryLiveUserToCompanyController?: {
    onCarryToCompanyRoomBtnTap(seat: RoomOnLiveItemController): void;
    handleRequestCarryToCompanyRoomMsgReceived(message: RoomMessageCtrl): void;
    handleResponseConvertToCompanyRoomMsgReceived(message: RoomMessageCtrl): void;
  };
  /** What men earn by staying in a room that has become private. */
  readonly convertRewardController?: { handleSetRewardData(reward: Json): void };
  readonly convertRewardDuvArurController?: {
    handleSetRewardData(reward: Json): void;
    handleGetPrivateEndTime(uid: number): void;
  };
  readonly giftWallController?: { loadGiftListData(options: { showBirthGift: number }): void };
  /** It was opened to sing in: song requests begin with a show. */
  musicRoomComeFromOpenRoomPage = false;
  /** A card that pushes the room, until `endTime` in milliseconds. */
  readonly hotPushController?: {
    handleHotPushStart(endTime: number): void;
    handleEndAnimationFinished(options: { finishedStr: string }): void;
  };
  readonly sayLoveController?: { handleMsgReceiver(change: Json): void };

  /** Beside its host, chat rooms have managers. */
  checkUserIsManager(_uid: number): boolean {
    return false;
  }

  // Gifts and animated emoji.

  /** Opens the gifts, for somebody on the mic or for whom the user chooses. */
  handleOpenGiftWallToSendGiftToUser?(to?: UserInfo): void;
  /** Closes them; false where they weren't open. */
  hiddenGiftWallByTree?(): boolean;
  /** Whoever shows its effect does so in place of this; the line among the messages stays. A lucky draw has its own. */
  onGiftSent(gift: GiftAnimateData) {
    if (!gift.isFindGift) this.messageAgent.compositeGiftMessage(gift);
  }
  /** A gift drawn by hand: `gifts` has a picture for each id, `coord` the places where they stand. */
  onScrawlGiftSend(from: UserInfo, to: UserInfo, price: number, _drawing: Json) {
    this.messageAgent.compositeScrawlGiftMessage(from, to, price);
  }
  onReceiveGiftRankStatusChanged?(change: Json): void;
  /** `seat`: -1 for somebody without one. `dice`: 0 without a result. `sentTime`: in milliseconds. */
  onSendFacialAnimation?(
    user: UserInfo,
    seat: number,
    item: FacialAnimationModel,
    dice: number,
    sentTime: number,
  ): void;

  // The game of angels.

  onOpenAngelRoom?(clock: Json): void;
  onFinishAngelRoom?(angels: unknown): void;

  // Turning the room into a private one, as older apps ask for it.

  onRequestToConvertPrivate?(sender: UserInfo): void;
  onResponseToConvertPrivate?(sender: UserInfo, code: number): void;
  onCancelConvertPrivate?(sender: UserInfo): void;
  onConvertToPrivate?(sender: UserInfo): void;

  onHostCompleteTask(task: Json) {
    emiter.emit('update_host_complete_task', task);
  }
  onWishListStatusChanged(change: WishListChange) {
    emiter.emit('wish-list-status-changed', change);
  }
}
