import { Logger } from '#/base/logger';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import {
  trackSwitchCompanyRoom,
  trackSwitchCompanyRoomFailed,
  trackSwitchCompanyRoomSucceed,
} from '#/control/track/track_calls';
import {
  type Answer,
  type Failure,
  LeavingRequest,
  LeavingTogether,
  type Step,
  secondsSince,
} from '#/features/leaving_together/leaving_together';
import { closeRoomPages } from '#/features/room/room_pages';
import type { LiveCompanyRoomActionModel } from '#/model/call_room';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { durationToBriefString } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { awaitPartner } from '../awaited_partners';
import { canPayMinute } from '../price';
import { type Confirming, popupEvents, type Side } from './date_events';
import { datePopup } from './date_popup';
import { wayIntoCompanyRoom } from './way_in';

/** Milliseconds for which a man who has agreed waits for the woman to open their room. */
const OPENING = 60_000;

/** An answer's index is its number in messages. */
export const ANSWERS: readonly Answer[] = ['refused', 'agreed', 'busy'];
/** Why a request has failed, as numbers for the statistics. */
const REASONS: Record<Failure, number> = { refused: 1, late: 2, busy: 3 };

export interface Pair {
  woman: UserInfo;
  man: UserInfo;
}

/** Two people are asked to leave the room for one of their own. */
export class DateRequest extends LeavingRequest {
  constructor(
    sendUser: UserInfo,
    readonly pair: Pair,
  ) {
    super(sendUser, [pair.woman, pair.man]);
  }
}

/**
 * From a live room into a room for two: when both have agreed, the woman opens the room, and the man follows her there.
 * `ConvertCompanyController` is for the two guests beside the host, `CarryLiveUserToCompanyController` for an invitation.
 */
export abstract class CompanyDate extends LeavingTogether<DateRequest> {
  #askedAt = Number.NEGATIVE_INFINITY;
  /** Ends the man's wait for the woman's room. */
  #stopWaiting = () => {};

  /** Seconds between two requests. */
  protected abstract readonly requestInterval: number;
  /** The popup's words before the price of a minute. */
  abstract readonly priceWords: string;
  /** By which the server knows how the two met. */
  protected readonly startWay: string | undefined;

  protected abstract sendRequest(pair: Pair): Promise<unknown>;
  /** `code`: an index of `ANSWERS`. */
  protected abstract sendAnswerCode(code: number, request: DateRequest): Promise<unknown>;
  /** Whether the countdown begins again when the sender of a request repeats it. */
  protected abstract isRenewedBy(uid: number): boolean;
  /** Whose request it is, for the statistics. */
  protected abstract sideOf(request: DateRequest): Side | undefined;

  // Asking.

  protected get isSoonAfterLast(): boolean {
    return secondsSince(this.#askedAt) <= this.requestInterval;
  }

  protected toastTooSoon() {
    showToastWidget(`${durationToBriefString(this.requestInterval)}内只能发起一次去小屋约会邀请哦，请等会再试～`);
  }

  /** Asks the other one or both, after a question. `startType`: 1 for the button on a seat, 0 for the tool box. */
  protected async confirmAndAsk(title: string, pair: Pair, events: Confirming, startType: 0 | 1) {
    const about = this.#statisticsOf(pair, Dadavav.instance.currentLogonUser);
    events.popup(about);
    const isSure = await showConfirmDialog({ title, confirmText: '确认' });
    (isSure ? events.click : events.close)(about);
    if (isSure) await this.#asking.run(pair, startType);
  }

  readonly #asking = this.own(
    new Act((pair: Pair, startType: 0 | 1) => ShowProgressHud.during(this.#ask(pair, startType))),
  );

  async #ask(pair: Pair, startType: 0 | 1) {
    const user = Dadavav.instance.currentLogonUser;
    if (!user || !(await canPay(pair)) || this.closed) return;
    if (!(await this.wasSent(this.sendRequest(pair)))) return;
    const about = { ...this.#statisticsOf(pair, user), switch_start_time: Date.now(), switch_start_type: startType };
    trackSwitchCompanyRoom(about);
    this.open(user, pair);
  }

  /** Shows a request, the user's own or another's, and waits for the answers. */
  protected open(sendUser: UserInfo, pair: Pair) {
    if (this.request) return this.#renew(this.request, sendUser, pair);
    if (!this.kind.hasMatchmaker) return;
    const next = new DateRequest(sendUser, pair);
    this.#askedAt = next.startedAt;
    if (isMe(sendUser.id)) this.#awaitWoman(next);
    this.awaitAnswers(next);
    void this.showPopup(datePopup(this, next)).then(() => this.dismiss(next));
    this.track('popup', next);
  }

  /** Another request comes while one waits. Only the same one counts. */
  #renew(request: DateRequest, { id }: UserInfo, { woman, man }: Pair) {
    Logger.info(`${id} asks for a date while another request waits`);
    const isSame = request.sendUser.id === id && request.needs(woman.id) && request.needs(man.id);
    if (isSame && this.isRenewedBy(id)) request.startedAt = Date.now();
  }

  // Answering.

  protected override canPay = ({ pair }: DateRequest) => canPay(pair);

  protected override sendAnswer(answer: Answer, request: DateRequest): Promise<unknown> {
    if (answer === 'agreed') this.#awaitWoman(request); // her room may open before her answer arrives
    return this.sendAnswerCode(ANSWERS.indexOf(answer), request);
  }

  /** The popup has closed. If the user did that after agreeing, the other one is told. */
  dismiss(request: DateRequest) {
    if (this.request !== request) return; // it closed because the request had ended
    if (request.needsMe && !request.awaitsMe) void this.sendAnswer('refused', request);
    this.drop();
    this.track('close', request);
  }

  protected override onFailed(request: DateRequest, why: Failure, uid?: number) {
    const { pair, sendUser } = request;
    if (isMe(sendUser.id)) {
      const refusal = { refuse_user_id: why === 'refused' ? String(uid) : '', reason_type: REASONS[why] };
      trackSwitchCompanyRoomFailed({ ...this.#statisticsOf(pair, sendUser), ...refusal });
    }
    if (why === 'busy') showToastWidget('对方正在等待接受去约会申请，稍后再试试哦');
    if (why !== 'refused') return;
    const { nick } = uid === pair.man.id ? pair.man : pair.woman;
    showToastWidget(isMe(uid) ? '你已拒绝去小屋约会邀请' : `${nick}拒绝了去小屋约会邀请`);
  }

  /** The request ends when the host or one of the two leaves the mic. */
  override onSeatLeft({ publisher }: LiveRoomOnLiveUser) {
    const { request } = this;
    if (request && (publisher?.id === this.roomInfo.creatorId || request.needs(publisher?.id))) this.drop();
  }
  /** Also ends the man's wait after both have agreed. */
  override onOffLive() {
    this.drop();
  }

  override drop() {
    this.#stopWaiting();
    this.endRequest();
  }

  // Going.

  protected override onAllAgreed(request: DateRequest) {
    const { pair, sendUser } = request;
    this.endRequest(); // the man still waits for the woman
    if (isMe(sendUser.id))
      trackSwitchCompanyRoomSucceed({ ...this.#statisticsOf(pair, sendUser), switch_succeed_time: Date.now() });
    if (isMe(pair.woman.id)) void this.#openRoom(request);
    else if (!isMe(pair.man.id) && this.room.isOwner) showToastWidget('男、女嘉宾进入小屋啦~');
  }

  /** The woman leaves the live room once the server has opened the one for two. */
  async #openRoom({ pair }: DateRequest) {
    const { creatorId: liveRoomHostId, liveId: liveRoomLiveId } = this.roomInfo;
    const { actionToken } = this.room.actionAgent;
    const { openCompanyRoom } = await wayIntoCompanyRoom.load();
    let hasLeft = false;
    const isIn = await openCompanyRoom(pair.man.id, 'LIVE', {
      liveRoomHostId,
      liveRoomLiveId,
      actionToken,
      startWay: this.startWay,
      isWanted: () => hasLeft || !this.closed,
      leave: async () => {
        hasLeft = true;
        await this.#leave(pair.man.id);
      },
    });
    if (!isIn && hasLeft) closeRoomPages();
  }

  /** A man who has agreed follows the woman into the room that she opens. */
  #awaitWoman({ pair: { man, woman } }: DateRequest) {
    if (!isMe(man.id)) return;
    const stop = this.atClose(awaitPartner(woman.id, (start) => this.#follow(woman, start)));
    this.after(OPENING, stop);
    this.#stopWaiting = stop;
  }

  async #follow(woman: UserInfo, { roomInfo, streamId }: LiveCompanyRoomActionModel) {
    if (this.closed || !roomInfo?.kind.isCall || !roomInfo.roomId || !streamId) return;
    this.drop();
    Object.assign(roomInfo, { creator: woman, owner: woman.id });
    await this.#leave(woman.id);
    const { joinCompanyRoom } = await wayIntoCompanyRoom.load();
    if (!(await joinCompanyRoom(roomInfo, streamId))) closeRoomPages();
  }

  /** Leaves the live room, which ends if the user is its host. Its page stays until the new room's page replaces it. */
  async #leave(partner: number) {
    const { mic, role } = this.room;
    if (role === 'guest') await mic.handleGuestOffLive({ skipGuestOffLivePostProcess: true });
    const goesOn = { jump_to_room_type: 'ROOM_COMPANY', carried_user_id_list: [partner] };
    await this.room.leaveSoon(role === 'host' ? { hostCloseRoomExtraMap: goesOn } : {});
  }

  // What the statistics are told.

  protected override track(step: Step, request: DateRequest) {
    const side = this.sideOf(request);
    if (side && step !== 'agree') popupEvents[side][step]?.(this.#statisticsOf(request.pair, request.sendUser));
  }

  #statisticsOf({ man, woman }: Pair, sendUser?: UserInfo) {
    const { roomId = '', liveId = '', creatorId } = this.roomInfo;
    const text = (user?: UserInfo) => String(user?.id ?? '');
    return {
      room_id: roomId,
      live_id: liveId,
      owner_id: String(creatorId),
      male_id: text(man),
      female_id: text(woman),
      request_user_id: text(sendUser),
    };
  }
}

/** Women pay nothing. */
const canPay = async ({ man }: Pair) => !isMe(man.id) || canPayMinute();

/** Two people of whom one is a woman and one a man. */
export function pairOf(one?: UserInfo, other?: UserInfo): Pair | undefined {
  const woman = [one, other].find((user) => user?.gender === Gender.female);
  const man = [one, other].find((user) => user?.gender === Gender.male);
  return woman && man && { woman, man };
}
