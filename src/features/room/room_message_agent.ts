import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { QvRoomCtrlMessage } from '#/control/message/contents';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { type RoomMessage, type RoomMessageChat, RoomMessageCtrl } from '#/control/message/messages';
import { sendRoomCtrlMessage } from '#/control/message/sending';
import { Dadavav, isMe } from '#/model/dadavav';
import type { GiftAnimateData } from '#/model/gift_animate_data';
import {
  type LiveRoomMsgBase,
  LiveRoomMsgChatText,
  LiveRoomMsgSendGift,
  LiveRoomMsgSendScrawlGift,
} from '#/model/live_room_msg';
import type { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import { type ImMessage, SentStatus } from '#/platform/im/types';
import { Recent } from '#/utils/recent';
import { ChatRoomPlace } from './chat_room_place';
import { react } from './reactions';
import { composeRow } from './rows';
import { isFromServer, maySend } from './senders';

/** Messages sent longer than this (ms) before joining are skipped, except for the last one. */
const OLD = 10_000;
/** In milliseconds. */
const SHORT_BREAK = 30_000;
const MOST_HANDLED = 1000;
const NOT_IN_CHAT_ROOM = 23406;
const FORBIDDEN = 23408;

/** A room's messages: receives and sends them, and adds their rows to the public screen. */
export class RoomMessageAgent extends ChatRoomPlace {
  readonly #handled = new Recent<string>(MOST_HANDLED);
  readonly #gifts = new Recent<string>(MOST_HANDLED);

  // Receiving.

  /** `left`, `offline`: see `MessageReceiver`. */
  handleRoomMessageReceived(message: RoomMessage, left: number, _hasPackage: boolean, offline: boolean) {
    const age = this.#wasMissed(message) ? 0 : this.joinedRoomTimestamp - message.sentTime;
    if (!this.#isForHere(message) || (age > OLD && left > 0) || !this.#isNew(message.rcMsg)) return;
    if (message.type === 'chat') this.#receiveText(message, offline);
    else this.#receiveCtrl(message, age > 0, offline);
  }

  /**
   * Control messages from a short break of the user's connection still take effect. Being taken off the mic does after any
   * break: the camera must not stay on.
   */
  #wasMissed(message: RoomMessage): boolean {
    if (message.type !== 'ctrl' || this.enteredAt < 0 || message.sentTime < this.enteredAt) return false;
    const isOffMic = message.ctrlType === RoomMessageCtrlType.kickOffLive && isMe(Number(message.target));
    return isOffMic || Dadavav.instance.getServerTimestampInMilliseconds() - message.sentTime <= SHORT_BREAK;
  }

  #receiveText(
    { sender, sentTime: time, content: text, extraMap: { source } = {} }: RoomMessageChat,
    offline: boolean,
  ) {
    if (!offline) this.room.presence.addRoomOnlineUser(sender, { reAdd: true });
    const from = typeof source === 'string' ? source : undefined;
    this.dispatchReceivedLiveRoomMsg(new LiveRoomMsgChatText({ fromUser: sender, time, text, source: from }));
  }

  /** Adds the message's row, then marks its sender as online, then runs the reactions. */
  #receiveCtrl(message: RoomMessageCtrl, isHistory: boolean, isOffline: boolean) {
    const { room } = this;
    if (!maySend(room, message))
      return Logger.warning(`${RoomMessageCtrlType[message.ctrlType]} is not for ${message.rcMsg.senderUserId} to say`);
    this.#showRowOf(message, { isHistory });
    if (!isOffline && !isFromServer(message)) room.presence.onLiveCtrlMsgReceived(message);
    void react(room, message, { isHistory, isOffline });
  }

  /** A row that names other users may have to load them first. */
  #showRowOf(message: RoomMessageCtrl, circumstances: { isHistory?: boolean; isOwn?: boolean }) {
    const fail = (error: unknown) =>
      Logger.error(`the row of ${RoomMessageCtrlType[message.ctrlType]} failed with ${error}`);
    try {
      const row = composeRow(this.room, message, circumstances);
      if (row instanceof Promise) row.then((found) => this.dispatchReceivedLiveRoomMsg(found), fail);
      else this.dispatchReceivedLiveRoomMsg(row);
    } catch (error) {
      fail(error);
    }
  }

  #isForHere({ toUids, liveId }: RoomMessage): boolean {
    const isForMe = !toUids.length || toUids.includes(Dadavav.instance.currentLogonUser?.id ?? 0);
    return isForMe && [this.room.roomInfo.liveId, ''].includes(liveId);
  }

  /** Rejoining the chat room delivers its last messages again. */
  #isNew({ messageUId }: ImMessage): boolean {
    const isNew = !this.#handled.has(messageUId);
    if (isNew) this.#handled.set(messageUId, true);
    return isNew;
  }

  isNewGift(uuid: string): boolean {
    const isNew = !this.#gifts.has(uuid);
    if (isNew) this.#gifts.set(uuid, true);
    return isNew;
  }

  // Sending.

  /** `target`: a user's id, or the room's. Returns null if the message can't be sent. */
  async sendChatRoomCtrlMessage(ctrl: RoomMessageCtrlType, target: string | number, more: Json = {}) {
    const isStaying = this.room.isRegistered;
    if (isStaying) await this.whenJoined();
    if (isStaying !== this.room.isRegistered) return null; // the user has left the room meanwhile
    const { liveId = null } = this.room.roomInfo;
    const extra = JSON.stringify({ ...more, live_id: liveId, action_token: this.room.actionAgent.actionToken });
    const content = new QvRoomCtrlMessage({ ctrl, target: String(target), extra });
    const message = await sendRoomCtrlMessage(this.roomId, content);
    const me = Dadavav.instance.currentLogonUser;
    if (message) this.noteSent(message);
    if (message && me && ctrl !== RoomMessageCtrlType.treasureBox)
      this.#showRowOf(new RoomMessageCtrl(message, me, ctrl, String(target), extra), { isOwn: true });
    return message;
  }

  /** So that the user's own message isn't shown again when it comes back with the last messages. */
  noteSent(message: ImMessage) {
    this.#isNew(message);
  }

  /** The result of sending a message. The user's own text is shown once it has been sent. */
  onLiveMsgSent({ content }: ImMessage, status: number, code: number) {
    if (!(content instanceof TextMessage)) return;
    if (code === NOT_IN_CHAT_ROOM) void this.joinRCRoom();
    if (code === FORBIDDEN) void this.room.moderation.handleForbidMsg();
    if (status !== SentStatus.Sent) return;
    const fromUser = Dadavav.instance.currentLogonUser;
    const time = Dadavav.instance.getServerTimestampInMilliseconds();
    this.dispatchReceivedLiveRoomMsg(new LiveRoomMsgChatText({ fromUser, time, text: content.content }));
  }

  // Showing.

  dispatchReceivedLiveRoomMsg(row: LiveRoomMsgBase | undefined) {
    if (row) this.room.messageController.onLiveRoomMsgReceived(row);
  }

  compositeGiftMessage({
    sendUserInfo: fromUser,
    recipientUserInfo: targetUser,
    giftModel: gift,
    count,
  }: GiftAnimateData) {
    const time = Dadavav.instance.getServerTimestampInMilliseconds();
    if (targetUser)
      this.dispatchReceivedLiveRoomMsg(new LiveRoomMsgSendGift({ fromUser, targetUser, time, gift, count }));
  }

  compositeScrawlGiftMessage(fromUser: UserInfo, targetUser: UserInfo, price: number) {
    const time = Dadavav.instance.getServerTimestampInMilliseconds();
    this.dispatchReceivedLiveRoomMsg(new LiveRoomMsgSendScrawlGift({ fromUser, targetUser, time, price }));
  }
}
