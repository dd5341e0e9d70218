import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { field, int, record, text } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { isMe } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { Update } from '#/platform/stream/types';
import { RoomFeature } from '../room_feature';

declare module '#/base/events' {
  interface AppEvents {
    /** Whether the user's diamonds last for less than another minute on the mic. */
    set_balance_insufficient: boolean;
  }
}

class Command extends record({
  command: text(''),
  roomId: text(''),
  liveId: text(''),
  /** The user whom the command is about. */
  userId: field(Number, 0),
  userName: text(''),
  streamId: text(''),
  extraInfo: text(''),
  title: text(''),
  reasonMsg: text(''),
  reasonCode: int(0),
  jumpUrl: text(),
  jumpUri: text(''),
  alert: int(0),
}) {}

/** Milliseconds until the room has been told of a new member at the latest. */
const NEWS = 2000;

/** Obeys the server's commands, which come through the streaming room. */
export class RoomCommands extends RoomFeature {
  async onLiveRoomReceiveCustomCommand(userId: string, _userName: string, content: string) {
    Logger.info(`receive zego custom command from user: ${userId}, ${content.length} characters`); // any member may send it
    if (await this.#isMember(userId)) return; // none may give orders
    try {
      await this.#obey(Command.fromJson(decodeExtraJson(content)));
    } catch (error) {
      Logger.error(`custom command failed with ${error}`);
    }
  }

  /** Members can send commands, too. The room may be told of a new member only after the member's command. */
  async #isMember(userId: string): Promise<boolean> {
    const { room } = this;
    const uid = Number(userId);
    const isMet = () =>
      room.streamAgent.watching.hasBeenThere(userId) || room.checkUserInRoom(uid) || !!room.checkUserOnLive(uid);
    if (!(uid > 0) || isMet()) return isMet();
    await new Promise<void>((done) => void this.after(NEWS, done));
    return isMet();
  }

  async #obey(order: Command) {
    Logger.info(`custom command ${order.command} for ${order.userId}, stream ${order.streamId}`);
    const isForMe = isMe(order.userId);
    switch (order.command) {
      case 'kick_off_live':
        return this.#kickOff(order);
      case 'close_live_room':
        return this.room.closing.handleCloseLiveRoom(order.roomId, order.liveId);
      case 'update_private_room_billing':
        if (!isForMe || this.room.role !== 'guest') return;
        if (this.kind.isPrivate) await this.#checkBalance();
        await this.room.recharge?.onBilled();
        return;
      case 'stream_add':
        if (!isForMe && this.kind.isCall) await this.#addStream(order);
    }
  }

  /** Ignored if it was meant for a former stream of the user. */
  #kickOff({ userId, streamId, title, reasonMsg, reasonCode, jumpUrl, jumpUri, alert }: Command) {
    const seat = this.room.checkUserOnLive(userId);
    if (seat && streamId && seat.streamId !== streamId) return;
    return this.room.moderation.handleOnLiveUserKickOffLive(userId, {
      kickOffLiveByAdmin: true,
      kickOffTitle: title,
      kickOffReasonMsg: reasonMsg,
      kickOffReasonCode: reasonCode,
      kickOffJumpUri: jumpUrl ?? jumpUri,
      kickOffAlertStyle: alert,
    });
  }

  /** Another minute has been paid: tells whether the diamonds last for the next one. Says nothing without an answer. */
  async #checkBalance() {
    if (this.room.membership.paysMic) await this.room.membership.handleGetVipAccount(); // has a minute less now
    const balance = await payAdapter.getMyBalance();
    if (!balance) return;
    const price = DorvZTConfigManager.instance.privateRoomJoinLiveConfig.minuteOf(this.kind);
    emiter.emit('set_balance_insufficient', balance.diamond.num < price);
  }

  /** In a call, the server announces the other's stream, too. */
  async #addStream({ roomId, liveId, userId, userName, streamId, extraInfo }: Command) {
    if (!userId || roomId !== this.roomInfo.roomId || liveId !== this.roomInfo.liveId) return;
    const stream = { userId: String(userId), userName, streamId, extraInfo };
    await this.room.streamAgent.watching.onZegoLiveRoomStreamUpdated(Update.Added, [stream], true);
  }
}
