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
/** The id of the die where people only talk: it rolls among the messages, too. */
const DIE = 1;
/** So many milliseconds a die lies there. */
const LIES = 3000;
/** No sticker plays for more milliseconds, so that one whose end is never told holds up nobody. */
const LONGEST = 15_000;

/** Stickers that people on the mic show over their pictures, each of them one after the other. */
export class FacialAnimationManager extends RoomFeature {
  /** What there is to choose from. */
  stickers: FacialAnimationModel[] = [];
  /** By whose they are: the first plays, the others wait. They go with him, wherever he sits. */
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

  /** Nothing where the server doesn't tell; then a user who waits for it has read so. */
  async doGetFacialAnimationList(): Promise<readonly FacialAnimationModel[] | undefined> {
    if (this.stickers.length) return this.stickers;
    const told = await giftAction.doGetEmojiList();
    this.stickers = told ?? [];
    return told;
  }

  // Sending.

  /** The user shows one. A die is thrown by the server: it rolls here, too, when the room is told. */
  async playFacialAnimation(item: FacialAnimationModel) {
    const me = Dadavav.instance.currentLogonUser;
    const seat = this.room.onLiveUsersController.getOnLiveItemControllerByUserId(me?.id);
    if (!me || (!seat && !this.kind.isKaraoke)) return;
    if (this.#plays.get(me.id)?.length) return showToastWidget('正在发送表情动画，请勿频繁发送');
    const position = seat?.position ?? -1;
    if (item.typ === ROLLED) await giftAction.doGetPlayDiceResult(item.id, position, this.roomInfo);
    else if (item.typ !== PLAIN || !(await this.room.sending.sendFacialAnimationCtrlMsg(position, item))) return;
    else {
      const now = Dadavav.instance.getServerTimestampInMilliseconds();
      const play = new ShowAnimationModel(me, position, item, 0, now);
      if (seat) this.#enqueue(play);
      else this.#write(play, item.icon);
    }
    if (seat || item.typ === ROLLED) trackStickerChose(this.roomInfo, item.id);
  }

  // Playing.

  /** The room was told of one. */
  observeOtherPlayFacialAnimation(said: FacialAnimationObserveModel) {
    const { user, animationIndex, animationItem: item, diceResult, timestamp } = said;
    if (!item) return;
    const isTalkedOf = this.kind.isKaraoke && (animationIndex === -1 || item.id === DIE);
    const seat = this.room.onLiveUsersController.getOnLiveItemControllerByUserId(user.id);
    const play = new ShowAnimationModel(user, seat?.position ?? -1, item, diceResult, timestamp);
    if (isTalkedOf) this.#write(play, item.id === DIE ? resultOf(play) : item.icon);
    if (animationIndex >= 0 && seat && item.animation) this.#enqueue(play);
  }

  /** What the seat at a position shows now. */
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
    play.isStarted = true;
    const fetchIt = () => FacialAnimationAssetManager.getFacialAnimationBuffer(play.animationItem);
    play.movie = (await fetchIt()) ?? (await fetchIt());
    if (!this.#isOn(play)) return;
    if (!play.movie) return this.handlePlayFacialAnimationFailure(play);
    this.after(LONGEST, () => this.playFacialAnimationFinish(play));
    this.update();
  }

  /** It has played to its end. A die shows then how it has fallen. */
  playFacialAnimationFinish(play: ShowAnimationModel) {
    if (!this.#isOn(play) || play.resultPicture) return;
    const result = resultOf(play);
    const isWritten = this.kind.isKaraoke && play.animationItem.id === DIE;
    if (!isWritten) this.#write(play, result || play.animationItem.icon);
    if (!result) return this.#end(play);
    play.resultPicture = result;
    this.after(LIES, () => this.#end(play));
    this.update();
  }

  /** It can't be had. What waits behind it would be late. */
  handlePlayFacialAnimationFailure({ user }: ShowAnimationModel) {
    this.#forget(user.id);
  }

  #isOn = (play: ShowAnimationModel) => !this.closed && this.#plays.get(play.user.id)?.[0] === play;

  #end(play: ShowAnimationModel) {
    if (!this.#isOn(play)) return;
    const [, ...rest] = this.#plays.get(play.user.id) ?? [];
    this.#plays.set(play.user.id, rest);
    if (rest[0]) void this.#start(rest[0]);
    this.update();
  }

  #forget(uid = 0) {
    if (this.#plays.delete(uid)) this.update();
  }

  /** A row among the messages. An auction has other things to tell. */
  #write({ user: fromUser, animationItem, timestamp: time }: ShowAnimationModel, picture: string) {
    if (this.kind.hasAuction) return;
    const row = new LiveRoomMsgFacialAnimation({ fromUser, time, animationItem, picture });
    this.room.messageAgent.dispatchReceivedLiveRoomMsg(row);
  }
}

/** The picture of what was thrown, the first one for 1; empty for what isn't thrown. */
const resultOf = ({ animationItem: { typ, picUrl }, diceResult }: ShowAnimationModel): string =>
  (typ === ROLLED && picUrl[diceResult - 1]) || '';
