import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { int, record, text } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { sendResponseToJoinRoomPrivateCtrlMsg } from '#/control/message/sending';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import type { PrivateRoomState } from './private_room_state';

/** So long, in milliseconds, a room that was a live room waits for its former guests alone. */
const RESERVED = 20_000;
const [REFUSED, COME, WAIT] = [0, 1, 2];

class Request extends record({
  liveId: text(''),
  jumpSource: text(''),
  requestTime: int(-1),
  convertPrivate: int(0),
  inviteSource: text(''),
  /** 0: an older app, which can't wait. */
  requestMsgVersion: int(0),
}) {}

/** Guests ask for the mic from outside: the host's app lets them come at once, or keeps them for him to decide. */
export class MicRequests extends Controller {
  constructor(readonly page: PrivateRoomState) {
    super();
  }

  override onInit() {
    this.listen('request_to_join_private_room', (message) => this.#receive(message));
  }

  #receive({ ctrlType, extra = '', sender, rcMsg }: PrivateMessageCtrl) {
    const { room } = this.page;
    if (ctrlType !== PrivateMessageCtrlType.requestJoinPrivateRoom || room.role !== 'host') return;
    if (sender.id !== Number(rcMsg.senderUserId)) return Logger.warning('somebody asks in the name of another');
    const request = Request.fromJson(decodeExtraJson(extra));
    const { liveId, jumpSource, inviteSource, requestMsgVersion } = request;
    if (extra && liveId !== room.roomInfo.liveId)
      return Logger.warning(`request to join live_id: ${liveId}, not the current one, skip it.`);
    const code = this.#answerTo(sender, request);
    const { requestTime, convertPrivate } = request;
    const about = { jumpSource, requestTime, convertPrivate: convertPrivate === 1, inviteSource };
    void sendResponseToJoinRoomPrivateCtrlMsg(sender, room.roomInfo, code, about);
    if (code !== WAIT) return;
    const entry = { user: sender, requestTime: Date.now(), jumpSource, inviteSource, requestMsgVersion };
    room.requestJoinLiveUsersController.handleUserRequestJoinLive(entry, false);
  }

  #answerTo(user: UserInfo, { convertPrivate, requestMsgVersion }: Request): number {
    const { room, formerGuests, props } = this.page;
    const isFormerGuest = convertPrivate === 1 && formerGuests.some(({ id }) => id === user.id);
    if (props.convertPrivate && !isFormerGuest && this.#isReserved) return REFUSED;
    if (room.checkUserOnLive(user.id)) return COME; // his app had gone, and the seat is still his
    if (isFormerGuest && requestMsgVersion <= 0) return COME;
    const isFree = room.onLiveUsersController.getFreeSeats(user).length > 0;
    const isAutomatic = DorvZTConfigManager.instance.isUseNewTurnPrivate;
    const isSentAway = room.requestJoinLiveUsersController.guests.isSentAway(user.id);
    return user.gender === Gender.male && isFree && isAutomatic && !isSentAway ? COME : WAIT;
  }

  get #isReserved(): boolean {
    const { cameAt } = this.page.room.messageAgent;
    return cameAt < 0 || Dadavav.instance.getServerTimestampInMilliseconds() - cameAt < RESERVED;
  }
}
