import { RoomFeature } from '#/features/room/room_feature';
import type { LiveRoomMsgSendRedPackets } from '#/model/live_room_msg';

/** So long, in milliseconds, their movies take at most: one that nobody sees, or that fails, holds up no other packet. */
const [ARRIVES, OPENS] = [3500, 4500];

/** Red packets for those on the mic, one after the other: each arrives in the room, then opens on its receivers' seats. */
export class RoomRedPackets extends RoomFeature {
  arriving?: LiveRoomMsgSendRedPackets;
  opened?: LiveRoomMsgSendRedPackets;
  readonly #waiting: LiveRoomMsgSendRedPackets[] = [];

  receive(packet: LiveRoomMsgSendRedPackets) {
    this.#waiting.push(packet);
    if (!this.arriving && !this.opened) this.#next();
  }

  #next() {
    const packet = this.#waiting.shift();
    this.opened = undefined;
    this.arriving = packet;
    if (packet) this.after(ARRIVES, () => this.open(packet));
    this.update();
  }

  /** It has arrived. */
  open(packet: LiveRoomMsgSendRedPackets) {
    if (packet !== this.arriving) return;
    const isSeen = packet.receivers.some(({ userInfo }) => this.room.checkUserOnLive(userInfo?.id));
    if (!isSeen) return this.#next();
    this.arriving = undefined;
    this.opened = packet;
    this.after(OPENS, () => this.close(packet));
    this.update();
  }

  /** It has been seen on a seat. They all play it together: the first to end speaks for the others. */
  close(packet: LiveRoomMsgSendRedPackets) {
    if (packet === this.opened) this.#next();
  }

  /** What somebody gets out of the open one. */
  shareOf = (uid: number | undefined) => this.opened?.receivers.find(({ userInfo }) => userInfo && userInfo.id === uid);
}
