import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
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
import type { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { durationToBriefString } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { awaitPartner } from '../awaited_partners';
import { canPayMinute, renewPrice } from '../price';
import { type Confirming, popupEvents, type Side } from './date_events';
import { datePopup } from './date_popup';
import { wayIntoCompanyRoom } from './way_in';

/** In milliseconds: how long the man waits for the room after both have agreed. */
const OPENING = 30_000;

/** Answers, by the number that is sent for them. */
export const ANSWERS: readonly Answer[] = ['refused', 'agreed', 'busy'];
/** Why nothing has come of a request, by the number that tells the statistics. */
const REASONS: Record<Failure, number> = { refused: 1, late: 2, busy: 3 };

export interface Pair {
  woman: UserInfo;
  man: UserInfo;
}

/** Two people are asked to leave the room for one of their own. */
export class DateRequest extends LeavingRequest {
  /** The user's own answer is on its way to the others. */
  saying?: Promise<unknown>;
  /** Stops waiting for the other one's room. */
  takeBack?: () => void;
  isOver = false;

  constructor(
    sendUser: UserInfo,
    readonly pair: Pair,
  ) {
    super(sendUser, [pair.woman, pair.man]);
  }
}

/** From a live room into a room for two: when both have agreed, the woman opens the room. */
export abstract class CompanyDate extends LeavingTogether<DateRequest> {
  /** The request to which both have agreed. One of them may still withdraw. */
  #agreed?: DateRequest;
  #askedAt = Number.NEGATIVE_INFINITY;

  /** Before the price of a minute. */
  abstract readonly priceWords: string;
  /** By which the server knows how the two met. */
  protected readonly startWay: string | undefined;

  protected abstract sendRequest(pair: Pair): Promise<unknown>;
  /** For the statistics. */
  protected abstract sideOf(request: DateRequest): Side | undefined;

  // Asking.

  protected get isSoonAfterLast(): boolean {
    return secondsSince(this.#askedAt) <= this.requestInterval;
  }

  protected refuseSoonAfterLast() {
    showToastWidget(`${durationToBriefString(this.requestInterval)}内只能发起一次去小屋约会邀请哦，请等会再试～`);
  }

  /** `startType`: 1 for the button on a seat, 0 for the tool box. */
  protected async ask(title: string, pair: Pair, track: Confirming, startType: 0 | 1) {
    const about = this.about(pair, Dadavav.instance.currentLogonUser);
    const question = this.isSure(title, [pair.woman, pair.man]);
    track.popup(about);
    const isSure = await question;
    (isSure ? track.click : track.close)(about);
    if (isSure) await this.asking.run(pair, startType);
  }

  protected readonly asking = this.own(
    new Act((pair: Pair, startType: 0 | 1) => ShowProgressHud.during(this.#ask(pair, startType))),
  );

  async #ask(pair: Pair, startType: 0 | 1) {
    const user = Dadavav.instance.currentLogonUser;
    if (!user || !(await canPay(pair)) || this.closed) return;
    if (!(await this.isHeard(this.sendRequest(pair)))) return;
    const about = { ...this.about(pair, user), switch_start_time: Date.now(), switch_start_type: startType };
    trackSwitchCompanyRoom(about);
    this.open(user, pair);
  }

  protected open(sendUser: UserInfo, pair: Pair, since?: number) {
    if (this.request) return this.#askAgain(this.request, sendUser, pair);
    if (!this.mayAsk(sendUser.id)) return;
    const next = new DateRequest(sendUser, pair);
    this.#askedAt = next.startedAt;
    if (isMe(sendUser.id)) this.#awaitWoman(next);
    this.awaitAnswers(next, since);
    void this.showPopup(datePopup(this, next)).then(() => this.dismiss(next));
    this.track('popup', next);
  }

  protected override prepare = () =>
    Promise.all([wayIntoCompanyRoom.load(), nav.prepare('/company_room'), renewPrice(this)]);

  /** Asking for the same as the other one counts as a yes. */
  #askAgain(request: DateRequest, { id }: UserInfo, { woman, man }: Pair) {
    Logger.info(`${id} asks for a date while another request waits`);
    if (!request.needs(woman.id) || !request.needs(man.id)) return;
    if (request.sendUser.id !== id) return isMe(id) ? void this.agreeing.run() : super.hear(id, 'agreed');
    if (this.isRenewedBy(id)) request.startedAt = Date.now();
  }

  /** Whether the countdown begins anew if this user asks again. */
  protected abstract isRenewedBy(uid: number): boolean;

  // Answering.

  protected override canPay = ({ pair }: DateRequest) => canPay(pair);

  protected override say(answer: Answer, request: DateRequest): Promise<unknown> {
    if (answer === 'agreed') this.#awaitWoman(request);
    request.saying = this.sendAnswer(ANSWERS.indexOf(answer), request);
    return request.saying;
  }
  protected abstract sendAnswer(answer: number, request: DateRequest): Promise<unknown>;

  /** Closed by its cross or the back key. Withdraws the user's yes, so that nobody waits for him. */
  dismiss(request: DateRequest) {
    if (this.request !== request) return;
    if (request.needsMe && !request.awaitsMe) void this.say('refused', request);
    this.drop();
    this.track('close', request);
  }

  /** Both can withdraw, also when they have just agreed. */
  protected override hear(uid: number, answer: Answer) {
    const request = this.request ?? (answer === 'refused' ? this.#agreed : undefined);
    if (!request || (answer !== 'refused' && !this.isAsked(request, uid))) return;
    if (answer !== 'busy' || isMe(request.sendUser.id)) super.hear(uid, answer, request);
  }

  protected isAsked(request: DateRequest, uid: number): boolean {
    return request.needs(uid);
  }

  protected override fail(request: DateRequest, why: Failure, uid?: number) {
    const { pair, sendUser } = request;
    if (isMe(sendUser.id)) {
      const refusal = { refuse_user_id: why === 'refused' ? String(uid) : '', reason_type: REASONS[why] };
      trackSwitchCompanyRoomFailed({ ...this.about(pair, sendUser), ...refusal });
    }
    if (why === 'busy') showToastWidget('对方正在等待接受去约会申请，稍后再试试哦');
    if (why !== 'refused') return;
    const { nick } = uid === pair.man.id ? pair.man : pair.woman;
    const whatHeDid = uid === sendUser.id ? '取消' : '拒绝';
    showToastWidget(isMe(uid) ? '你已拒绝去小屋约会邀请' : `${nick}${whatHeDid}了去小屋约会邀请`);
  }

  /** Leaving the mic or the room after both have agreed withdraws the user's yes, and the other one is told. */
  override onOffLive() {
    const agreed = this.#agreed;
    if (!agreed) return super.onOffLive();
    this.drop();
    if (agreed.needsMe) void this.say('refused', agreed);
  }
  override onLeaving() {
    if (this.#agreed) this.onOffLive();
  }

  /** Also ends the user's wait for the other one's room. */
  override drop() {
    const request = this.request ?? this.#agreed;
    if (request) request.isOver = true;
    request?.takeBack?.();
    this.#agreed = undefined;
    super.drop();
  }

  // Going.

  protected override go(request: DateRequest) {
    const { pair, sendUser } = request;
    super.drop();
    this.#agreed = request;
    this.after(OPENING, () => {
      request.takeBack?.();
      if (this.#agreed !== request) return;
      this.#agreed = undefined;
      if (isMe(pair.man.id)) showToastWidget('对方暂时没有回应'); // her phone may have taken it for too late
    });
    if (isMe(sendUser.id))
      trackSwitchCompanyRoomSucceed({ ...this.about(pair, sendUser), switch_succeed_time: Date.now() });
    if (isMe(pair.woman.id)) void this.#openRoom(request);
    else if (!isMe(pair.man.id) && this.room.isOwner) showToastWidget('男、女嘉宾进入小屋啦~');
  }

  /** The woman leaves only once the new room is open. */
  async #openRoom(request: DateRequest) {
    const { pair, saying } = request;
    await saying; // the others hear her yes while she is still here
    const { creatorId: liveRoomHostId, liveId: liveRoomLiveId } = this.roomInfo;
    const { actionToken } = this.room.actionAgent;
    const { openCompanyRoom } = await wayIntoCompanyRoom.load();
    if (request.isOver) return;
    let hasLeft = false;
    const isIn = await openCompanyRoom(pair.man.id, 'LIVE', {
      ...{ liveRoomHostId, liveRoomLiveId, actionToken, startWay: this.startWay },
      isWanted: () => hasLeft || !(this.closed || request.isOver),
      patience: request.secondsLeft * 1000, // until then he hears her yes
      leave: async () => {
        hasLeft = true;
        await this.#leave(pair.man.id);
      },
    });
    if (!isIn && hasLeft) closeRoomPages();
  }

  /** The user has agreed to go with the host, whose own answer may arrive late. */
  get mayAwaitHost(): boolean {
    const request = this.request ?? this.#agreed;
    return !!request?.needs(this.roomInfo.creatorId) && request.agreed.has(Dadavav.instance.currentLogonUser?.id ?? 0);
  }

  /** The man waits for the woman's room from his yes until the request is over. */
  #awaitWoman(request: DateRequest) {
    const { man, woman } = request.pair;
    if (!isMe(man.id)) return;
    const takeBack = awaitPartner(woman.id, (start) => this.#follow(request, start));
    request.takeBack = this.atClose(takeBack);
  }

  async #follow(request: DateRequest, { roomInfo, streamId }: LiveCompanyRoomActionModel) {
    if (this.closed || !roomInfo?.kind.isCall || !roomInfo.roomId || !streamId) return;
    const { woman } = request.pair;
    request.takeBack?.();
    if (this.request === request) super.drop();
    Object.assign(roomInfo, { creator: woman, owner: woman.id });
    await this.#leave(woman.id);
    const { joinCompanyRoom } = await wayIntoCompanyRoom.load();
    if (!(await joinCompanyRoom(roomInfo, streamId))) closeRoomPages();
  }

  /** Without a host there is no live room. The page stays until that of the new room takes its place. */
  async #leave(partner: number) {
    this.#agreed = undefined; // it is done
    const { mic, role } = this.room;
    if (role === 'guest') await mic.handleGuestOffLive({ skipGuestOffLivePostProcess: true });
    const goesOn = { jump_to_room_type: 'ROOM_COMPANY', carried_user_id_list: [partner] };
    await this.room.leaveSoon(role === 'host' ? { hostCloseRoomExtraMap: goesOn } : {});
  }

  // What the statistics are told.

  protected override track(step: Step, request: DateRequest) {
    const side = this.sideOf(request);
    if (side && step !== 'agree') popupEvents[side][step]?.(this.about(request.pair, request.sendUser));
  }

  protected about({ man, woman }: Partial<Pair>, sendUser?: UserInfo) {
    const { roomId = '', liveId = '', creatorId } = this.roomInfo;
    const text = (user?: UserInfo) => String(user?.id ?? '');
    return {
      ...{ room_id: roomId, live_id: liveId, owner_id: String(creatorId) },
      ...{ male_id: text(man), female_id: text(woman), request_user_id: text(sendUser) },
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
