import { Dadavav } from './dadavav';
import { decodeExtraJson } from './extra_json';
import type { RoomInfo } from './room';
import type { UserInfo } from './user';

type Publishing = Partial<LiveRoomOnLiveUser> & { roomInfo: RoomInfo; streamId: string };

/**
 * A user on the mic: the host or a guest. Publishers describe themselves to the others in the extra text of their
 * stream; apps of all versions share its keys and defaults.
 */
export class LiveRoomOnLiveUser {
  /** Of the seat: 0 is the host's. */
  pos: number | undefined;
  /** In milliseconds, by the server. */
  publishStartTime: number | undefined;
  muted = false;
  /** 1 while the camera is off. */
  cameraStatus = 0;
  /** While the user speaks. */
  hasSound = false;
  /** The seat costs nothing until `freeTicketEndTime`, in seconds. */
  useFreeTicket = false;
  freeTicketEndTime = 0;
  /** The stream goes on after an interruption. */
  republish = false;
  cv: string | undefined;
  /** What the publisher's app can do. Bits: 1 republish, 2 go on a companion date, 4 be taken along to one. */
  featureFlag = 0;
  isNewBie = false;
  actionToken = '';
  isPush = 0;

  /** Another user, as the extra text of the stream tells. */
  constructor(
    streamExtra: string | undefined,
    public publisher: UserInfo | undefined,
    readonly roomInfo: RoomInfo | undefined,
    readonly streamId: string,
  ) {
    if (roomInfo && streamExtra !== undefined) this.parseStreamExtra(streamExtra, roomInfo);
  }

  /** The logged-in user, about to publish. */
  static fromValues({ publisher, roomInfo, streamId, ...values }: Publishing): LiveRoomOnLiveUser {
    const featureFlag = roomInfo.kind.hasMatchmaker ? 7 : roomInfo.kind.seating === 'pair' ? 1 : 0;
    const own = { ...values, cv: Dadavav.instance.cv, featureFlag };
    return Object.assign(new LiveRoomOnLiveUser(undefined, publisher, roomInfo, streamId), own);
  }

  /** By seat, then by the start of publishing. */
  compareTo(other?: LiveRoomOnLiveUser) {
    const now = Dadavav.instance.getServerTimestampInMilliseconds();
    return (this.pos ?? 0) - (other?.pos ?? 0) || (this.publishStartTime ?? now) - (other?.publishStartTime ?? now);
  }

  getStreamExtraJson(): string {
    const { isAway } = Dadavav.instance; // the camera rests then: others see the portrait, not a frozen picture
    if ((this.pos ?? -1) === -1) this.pos = this.#seatIn(this.roomInfo) ?? this.pos;
    return JSON.stringify({
      pos: Math.max(this.pos ?? 0, 0),
      mute: this.muted ? 1 : 0,
      camera_status: isAway ? 1 : this.cameraStatus,
      publish_start_at: this.publishStartTime ?? Dadavav.instance.getServerTimestampInMilliseconds(),
      use_free_ticket: this.useFreeTicket,
      repub: this.republish ? 1 : 0,
      cv: this.cv ?? '',
      feature_flag: this.featureFlag,
      free_ticket_end_time: this.freeTicketEndTime,
      is_newbie: this.isNewBie,
      action_token: this.actionToken,
      is_push: this.isPush,
    });
  }

  /** Whatever is missing or of a wrong type takes its default; the rest is read all the same. */
  parseStreamExtra(streamExtra: string, room: RoomInfo) {
    const extra = decodeExtraJson(streamExtra);
    const read = <T>(key: string, missing: T) => (typeof extra[key] === typeof missing ? (extra[key] as T) : missing);

    const pos = read('pos', -1);
    this.pos = Math.max(pos === -1 ? (this.#seatIn(room) ?? 0) : pos, 0);
    this.muted = extra.mute === 1;
    this.cameraStatus = read('camera_status', 0);
    this.publishStartTime = read('publish_start_at', Dadavav.instance.getServerTimestampInMilliseconds());
    this.useFreeTicket = read('use_free_ticket', false);
    this.republish = extra.repub === 1;
    this.cv = read('cv', '');
    this.featureFlag = read('feature_flag', 0);
    this.freeTicketEndTime = read('free_ticket_end_time', 0);
    this.isNewBie = read('is_newbie', false);
    this.actionToken = read('action_token', '');
    if (streamExtra) this.isPush = read('is_push', 0);
  }

  /** In a room for three there is one seat each for the host, the woman and the man. */
  #seatIn(room?: RoomInfo): number | undefined {
    if (room?.kind.seating !== 'pair') return;
    const { id = 0, gender = 0 } = this.publisher ?? {};
    return id === room?.creatorId ? 0 : gender;
  }
}
