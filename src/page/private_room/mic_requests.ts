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

/** Milliseconds for which a room that was a live room is reserved for its former guests. */
export const RESERVED = 20_000;
const [REFUSED, COME, WAIT] = [0, 1, 2];

class Request extends record({
  liveId: text(''),
  jumpSource: text(''),
  requestTime: int(-1),
  convertPrivate: int(0),
  inviteSource: text(''),
  /** 0 for older apps, which can't wait for the host's decision. */
  requestMsgVersion: int(0),
}) {}

/** Answers guests who ask for the mic from outside: they come at once, or wait until the host decides. */
export class MicRequests extends Controller {
  constructor(readonly page: PrivateRoomState) {
    super();
  }

  override onInit() {
    this.listen('request_to_join_private_room', (message) => this.#receive(message));
  }

  #receive({ ctrlType, extra = '', sender }: PrivateMessageCtrl) {
    const { room } = this.page;
    if (ctrlType !== PrivateMessageCtrlType.requestJoinPrivateRoom || room.role !== 'host') return;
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
    const { room, props } = this.page;
    const isFormerGuest = props.convertPrivate && convertPrivate === 1;
    if (props.convertPrivate && !isFormerGuest && this.#isReserved) return REFUSED;
    if (room.checkUserOnLive(user.id)) return COME; // the guest's app was closed, and the seat is still there
    if (isFormerGuest && requestMsgVersion <= 0) return COME;
    const isFree = room.onLiveUsersController.getFreeSeats(user).length > 0;
    const isAutomatic = DorvZTConfigManager.instance.isUseNewTurnPrivate;
    return user.gender === Gender.male && isFree && isAutomatic ? COME : WAIT;
  }

  get #isReserved(): boolean {
    return Dadavav.instance.getServerTimestampInMilliseconds() - this.page.room.messageAgent.enteredAt < RESERVED;
  }
}
