import { RoomFeature } from '#/features/room/room_feature';
import type { LiveRoomMsgSendRedPackets } from '#/model/live_room_msg';

/** Milliseconds after which the next step comes even if no animation has reported its end. */
const [ARRIVES, OPENS] = [3500, 4500];

/** Shows red packets one after the other: each arrives in the room, then opens on its receivers' seats. */
export class RoomRedPackets extends RoomFeature {
  arriving?: LiveRoomMsgSendRedPackets;
  opened?: LiveRoomMsgSendRedPackets;
  /** Counts the packets. */
  turn = 0;
  readonly #waiting: LiveRoomMsgSendRedPackets[] = [];

  receive(packet: LiveRoomMsgSendRedPackets) {
    this.#waiting.push(packet);
    if (!this.arriving && !this.opened) this.#next();
  }

  #next() {
    const packet = this.#waiting.shift();
    this.opened = undefined;
    this.arriving = packet;
    this.turn++;
    if (packet) this.after(ARRIVES, () => this.open(packet));
    this.update();
  }

  /** Its first animation has ended. */
  open(packet: LiveRoomMsgSendRedPackets) {
    if (packet !== this.arriving) return;
    const isSeen = packet.receivers.some(({ userInfo }) => this.room.checkUserOnLive(userInfo?.id));
    if (!isSeen) return this.#next();
    this.arriving = undefined;
    this.opened = packet;
    this.after(OPENS, () => this.close(packet));
    this.update();
  }

  /** The animation has ended on a seat. It plays on all seats together. */
  close(packet: LiveRoomMsgSendRedPackets) {
    if (packet === this.opened) this.#next();
  }

  /** The user's share of the open packet. */
  shareOf = (uid: number | undefined) => this.opened?.receivers.find(({ userInfo }) => userInfo && userInfo.id === uid);
}
