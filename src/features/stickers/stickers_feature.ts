import { giftAction } from '#/api/gift_action';
import { isMap } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { FacialAnimationAssetManager } from '#/control/resources/animation_assets';
import { trackStickerChose } from '#/control/track/track_room';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { userOf } from '#/features/room/rows';
import { Dadavav } from '#/model/dadavav';
import {
  type FacialAnimationModel,
  FacialAnimationObserveModel,
  type FacialAnimationPlayCallBackModel,
  ShowAnimationModel,
} from '#/model/facial_animation';
import { LiveRoomMsgFacialAnimation } from '#/model/live_room_msg';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The values of `typ`. */
const [PLAIN, ROLLED] = [0, 1];
/** The id of the die in chat rooms, where its result is a row among the messages at once. */
const DIE = 1;
/** Milliseconds for which the result of a die is shown. */
const RESULT = 3000;
/** Milliseconds after which the next sticker follows, even if no view has played this one: the room may be covered. */
const LONGEST = 15_000;

/** Stickers that users on the mic show over their pictures, each user one at a time. */
export class FacialAnimationManager extends RoomFeature {
  #stickers: readonly FacialAnimationModel[] = [];
  /** By user: the first plays, the others wait. */
  readonly #plays = new Map<number, ShowAnimationModel[]>();

  override readonly reactions: Reactions = {
    [Kind.sendFacialAnimation]: toRoom(async (message, extra) => {
      const { user_id: uid, animation_item: item } = extra;
      if (!isMap(item) || !Object.keys(item).length) return;
      const user = this.room.checkUserOnLive(Number(uid))?.publisher ?? (await userOf(uid));
      if (!user) return;
      const said = FacialAnimationObserveModel.fromJson(extra, { user, timestamp: message.sentTime });
      this.observeOtherPlayFacialAnimation(said);
    }),
  };

  override onSeatLeft({ publisher }: LiveRoomOnLiveUser) {
    this.#forget(publisher?.id);
  }
  override onOffLive() {
    this.#forget(Dadavav.instance.currentLogonUser?.id);
  }

  /** The stickers to choose from. After a failure a toast says why, and the result is undefined. */
  async doGetFacialAnimationList(): Promise<readonly FacialAnimationModel[] | undefined> {
    if (this.#stickers.length) return this.#stickers;
    const stickers = await giftAction.doGetEmojiList();
    this.#stickers = stickers ?? [];
    return stickers;
  }

  // Sending.

  /** Shows a sticker of the user's. The server throws dice and tells everybody in the room, also this app. */
  async playFacialAnimation(item: FacialAnimationModel) {
    const me = Dadavav.instance.currentLogonUser;
    const seat = this.room.onLiveUsersController.getOnLiveItemControllerByUserId(me?.id);
    if (!me || (!seat && !this.kind.isKaraoke)) return;
    if (this.#plays.get(me.id)?.length) return showToastWidget('正在发送表情动画，请勿频繁发送');
    const position = seat?.position ?? -1;
    if (item.typ === ROLLED) await giftAction.doGetPlayDiceResult(item.id, position, this.roomInfo);
    else if (item.typ === PLAIN) {
      void this.room.sending.sendFacialAnimationCtrlMsg(position, item);
      const now = Dadavav.instance.getServerTimestampInMilliseconds();
      const play = new ShowAnimationModel(me, position, item, 0, now);
      if (seat) this.#enqueue(play);
      else this.#write(play, item.icon);
    } else return;
    if (seat || item.typ === ROLLED) trackStickerChose(this.roomInfo, item.id);
  }

  // Playing.

  /** A message has told the room of a sticker. */
  observeOtherPlayFacialAnimation(said: FacialAnimationObserveModel) {
    const { user, animationIndex, animationItem: item, diceResult, timestamp } = said;
    if (!item) return;
    const isWritten = this.kind.isKaraoke && (animationIndex === -1 || item.id === DIE);
    const seat = this.room.onLiveUsersController.getOnLiveItemControllerByUserId(user.id);
    const play = new ShowAnimationModel(user, seat?.position ?? -1, item, diceResult, timestamp);
    if (isWritten) this.#write(play, item.id === DIE ? resultOf(play) : item.icon);
    if (animationIndex >= 0 && seat && item.animation) this.#enqueue(play);
  }

  /** What the seat at a position shows. */
  isPlayFacialAnimation(position: number): FacialAnimationPlayCallBackModel {
    const { onLiveUser } = this.room.onLiveUsersController.onLiveItems[position] ?? {};
    const [showAnimationModel] = this.#plays.get(onLiveUser?.publisher?.id ?? 0) ?? [];
    return { isPlay: !!showAnimationModel, showAnimationModel };
  }

  #enqueue(play: ShowAnimationModel) {
    const waiting = this.#plays.get(play.user.id) ?? [];
    this.#plays.set(play.user.id, [...waiting, play]);
    if (!waiting.length) void this.#start(play);
  }

  async #start(play: ShowAnimationModel) {
    play.movie = await FacialAnimationAssetManager.getFacialAnimationBuffer(play.animationItem);
    if (!this.#isOn(play)) return;
    if (!play.movie) return this.#forget(play.user.id);
    this.after(LONGEST, () => this.playFacialAnimationFinish(play));
    this.update();
  }

  /** The animation has played to its end. A die then shows its result. */
  playFacialAnimationFinish(play: ShowAnimationModel) {
    if (!this.#isOn(play) || play.resultPicture) return;
    const result = resultOf(play);
    const isWritten = this.kind.isKaraoke && play.animationItem.id === DIE;
    if (!isWritten) this.#write(play, result || play.animationItem.icon);
    if (!result) return this.#end(play);
    play.resultPicture = result;
    this.after(RESULT, () => this.#end(play));
    this.update();
  }

  #isOn = (play: ShowAnimationModel) => !this.closed && this.#plays.get(play.user.id)?.[0] === play;

  #end(play: ShowAnimationModel) {
    if (!this.#isOn(play)) return;
    const [, ...rest] = this.#plays.get(play.user.id) ?? [];
    this.#plays.set(play.user.id, rest);
    if (rest[0]) void this.#start(rest[0]);
    this.update();
  }

  /** Drops what plays for a user, and what waits. */
  #forget(uid = 0) {
    if (this.#plays.delete(uid)) this.update();
  }

  /** Adds a row to the room's messages. Those of auctions have none. */
  #write({ user: fromUser, animationItem, timestamp: time }: ShowAnimationModel, picture: string) {
    if (this.kind.hasAuction) return;
    const row = new LiveRoomMsgFacialAnimation({ fromUser, time, animationItem, picture });
    this.room.messageAgent.dispatchReceivedLiveRoomMsg(row);
  }
}

/** The picture of a die's result, the first one for 1. Empty without a result. */
const resultOf = ({ animationItem: { typ, picUrl }, diceResult }: ShowAnimationModel): string =>
  (typ === ROLLED && picUrl[diceResult - 1]) || '';
