import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import type { RoomMessageCtrl } from '#/control/message/messages';
import {
  trackSwitchCompanyRoom,
  trackSwitchCompanyRoomFailed,
  trackSwitchCompanyRoomSucceed,
} from '#/control/track/track_calls';
import { Askers } from '#/features/room/askers';
import { RoomFeature } from '#/features/room/room_feature';
import { closeRoomPages } from '#/features/room/room_pages';
import type { LiveCompanyRoomActionModel } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { attempt } from '#/utils/attempt';
import { durationToBriefString } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { awaitPartner } from '../awaited_partners';
import { canPayMinute } from '../price';
import { type Confirming, popupEvents, type Side } from './date_events';
import { showDatePopup } from './date_popup';
import { wayIntoCompanyRoom } from './way_in';

/** What somebody answers. */
export const Answer = { refused: 0, agreed: 1, busy: 2 } as const;

/** In seconds: so long a date can be agreed to … */
const PATIENCE = 30;
/** … and so long a man who has agreed waits for the room, in milliseconds. */
const OPENING = 30_000;

/** Two people are asked to leave the room for one of their own. Whatever is answered belongs to one of these. */
export interface DateRequest {
  readonly sendUser: UserInfo;
  readonly woman: UserInfo;
  readonly man: UserInfo;
  /** By id. */
  readonly agreed: Set<number>;
  startedAt: number;
  secondsLeft: number;
  /** The user's own answer is on its way to the others. */
  saying?: Promise<unknown>;
  /** He doesn't follow the other one any more. */
  takeBack?: () => void;
  isOver?: boolean;
}

type Pair = Pick<DateRequest, 'woman' | 'man'>;

const me = () => Dadavav.instance.currentLogonUser;

/** From a live room into a room for two: somebody asks, those who would go agree, and the woman opens the room. */
export abstract class CompanyDate extends RoomFeature {
  /** While its popup is open. */
  request?: DateRequest;
  /** Both have agreed to it. One of them may have taken it back in the same moment. */
  #agreed?: DateRequest;
  readonly agreeing = this.own(new Act(() => this.#agree()));
  protected readonly askers = new Askers();
  #askedAt = Number.NEGATIVE_INFINITY;
  #closePopup = () => {};

  /** Between two requests, in seconds. */
  protected abstract readonly requestInterval: number;
  /** Before the price of a minute. */
  abstract readonly priceWords: string;
  /** By which the server knows how the two met. */
  protected readonly startWay: string | undefined;

  protected abstract sendRequest(pair: Pair): Promise<unknown>;
  protected abstract sendAnswer(answer: number, request: DateRequest): Promise<unknown>;
  /** For the statistics. */
  protected abstract sideOf(request: DateRequest): Side | undefined;

  // Asking.

  protected get isSoonAfterLast(): boolean {
    return Math.trunc((Date.now() - this.#askedAt) / 1000) <= this.requestInterval;
  }

  protected refuseSoonAfterLast() {
    showToastWidget(`${durationToBriefString(this.requestInterval)}内只能发起一次去小屋约会邀请哦，请等会再试～`);
  }

  /** `startType`: 1 for the button on a seat, 0 for the tool box. */
  protected async ask(title: string, pair: Pair, track: Confirming, startType: 0 | 1) {
    const about = this.about({ ...pair, sendUser: me() });
    const question = showConfirmDialog({ title, confirmText: '确认' });
    track.popup(about);
    const isSure = await question;
    (isSure ? track.click : track.close)(about);
    if (isSure && !this.closed) await this.asking.run(pair, startType);
  }

  protected readonly asking = this.own(
    new Act(async (pair: Pair, startType: 0 | 1) => {
      const user = me();
      if (!user || (user.id === pair.man.id && !(await canPayMinute())) || this.closed) return;
      if (!(await this.sendRequest(pair)) || this.closed) return showToastWidget('邀请没有发出，请稍后重试');
      const about = this.about({ ...pair, sendUser: user });
      trackSwitchCompanyRoom({ ...about, switch_start_time: Date.now(), switch_start_type: startType });
      this.open(user, pair);
    }),
  );

  /** Only who asks has agreed by that. */
  protected open(sendUser: UserInfo, pair: Pair) {
    const { request } = this;
    if (request) return this.#askAgain(request, sendUser, pair);
    if (sendUser.id !== me()?.id && !this.askers.hear(sendUser.id, this.requestInterval)) return;
    const now = Date.now();
    const next: DateRequest = { sendUser, ...pair, agreed: new Set(), startedAt: now, secondsLeft: PATIENCE };
    this.request = next;
    this.#askedAt = now;
    if (isOneOf(next, sendUser.id)) next.agreed.add(sendUser.id);
    if (sendUser.id === me()?.id) this.#awaitWoman(next);
    const stopClock = this.every(1000, () => this.#tick(next));
    const popup = showDatePopup(this, next);
    const forget = this.atClose(popup.close);
    this.#closePopup = () => {
      stopClock();
      forget();
    };
    void popup.answer.then(() => this.dismiss(next));
    this.track('popup', next);
    // Once both have agreed, neither waits for long.
    if (isOneOf(next, me()?.id ?? 0))
      void attempt('room for two', () => Promise.all([wayIntoCompanyRoom.load(), nav.prepare('/company_room')]));
  }

  /** Whoever asks for what the other one has just asked for wants it, too. */
  #askAgain(request: DateRequest, { id }: UserInfo, pair: Pair) {
    Logger.info(`${id} asks for a date while another request waits`);
    const isSame = request.woman.id === pair.woman.id && request.man.id === pair.man.id;
    if (!isSame) return;
    if (request.sendUser.id === id) {
      if (this.isRenewedBy(id)) request.startedAt = Date.now();
    } else if (isOneOf(request, id)) this.#hear(request, id, Answer.agreed);
  }

  /** Whether his asking again begins the countdown anew. */
  protected abstract isRenewedBy(uid: number): boolean;

  #tick(request: DateRequest) {
    const elapsed = Math.trunc((Date.now() - request.startedAt) / 1000);
    request.secondsLeft = Math.max(0, PATIENCE - elapsed);
    this.update();
    if (elapsed < PATIENCE) return;
    this.#end(request);
    this.#trackFailure(request, 2);
  }

  // Answering.

  /** Those who would go, as long as they haven't said so. */
  mayAnswer({ agreed, ...request }: DateRequest): boolean {
    const uid = me()?.id ?? 0;
    return isOneOf(request, uid) && !agreed.has(uid);
  }

  async #agree() {
    const { request } = this;
    const user = me();
    if (!request || !user || !this.mayAnswer(request)) return;
    this.track('click', request);
    if (user.id === request.man.id && !(await canPayMinute())) return;
    if (this.request !== request) return; // it was over while his diamonds were counted
    request.agreed.add(user.id);
    this.#awaitWoman(request);
    this.update();
    request.saying = this.sendAnswer(Answer.agreed, request);
    await request.saying;
    this.#goWhenAgreed(request);
  }

  refuse() {
    const { request } = this;
    const user = me();
    if (!request || !user || !this.mayAnswer(request)) return;
    this.track('reject', request);
    void this.sendAnswer(Answer.refused, request);
    this.#end(request);
    showToastWidget('你已拒绝去小屋约会邀请');
  }

  /** The cross at its corner, or the back key. */
  dismiss(request: DateRequest) {
    if (this.request !== request) return;
    if (request.agreed.has(me()?.id ?? 0)) void this.sendAnswer(Answer.refused, request); // nobody waits for him
    this.#end(request);
    this.track('close', request);
  }

  /** An answer of somebody else. */
  protected hear({ rcMsg }: RoomMessageCtrl, answer: number) {
    const uid = Number(rcMsg.senderUserId);
    const request = this.request ?? (answer === Answer.refused ? this.#agreed : undefined);
    if (!request || uid === me()?.id || !isOneOf(request, uid)) return;
    if (this.isAsked(request, uid) || answer === Answer.refused) this.#hear(request, uid, answer); // who asked may take it back
  }

  protected isAsked(request: DateRequest, uid: number): boolean {
    return isOneOf(request, uid);
  }

  #hear(request: DateRequest, uid: number, answer: number) {
    if (answer === Answer.agreed) {
      request.agreed.add(uid);
      this.update();
      return this.#goWhenAgreed(request);
    }
    const isOwn = request.sendUser.id === me()?.id;
    if (answer === Answer.busy && !isOwn) return;
    this.#end(request);
    const { nick } = uid === request.man.id ? request.man : request.woman;
    showToastWidget(
      answer === Answer.busy
        ? '对方正在等待接受去约会申请，稍后再试试哦'
        : `${nick}${uid === request.sendUser.id ? '取消' : '拒绝'}了去小屋约会邀请`,
    );
    this.#trackFailure(request, answer === Answer.busy ? 3 : 1, uid);
  }

  /** Whoever is missing can't go. */
  protected forget(uid: number | undefined) {
    if (this.request && this.isNeeded(this.request, uid ?? 0)) this.#end(this.request);
  }
  protected abstract isNeeded(request: DateRequest, uid: number): boolean;

  override onSeatLeft = ({ publisher }: { publisher?: UserInfo }) => this.forget(publisher?.id);
  override onOffLive = () => this.forget(me()?.id);

  /** It is over, and so is what the user has said to it. */
  #end(request: DateRequest) {
    if (request !== (this.request ?? this.#agreed)) return;
    request.isOver = true;
    request.takeBack?.();
    this.#close();
  }

  #close() {
    this.request = undefined;
    this.#agreed = undefined;
    this.#closePopup();
    this.update();
  }

  // Going.

  #goWhenAgreed(request: DateRequest) {
    const { agreed, man, woman, sendUser } = request;
    if (this.request !== request || !agreed.has(man.id) || !agreed.has(woman.id)) return;
    this.#close();
    this.#agreed = request;
    this.after(OPENING, () => {
      request.takeBack?.();
      if (this.#agreed === request) this.#agreed = undefined;
    });
    const uid = me()?.id;
    if (uid === sendUser.id) trackSwitchCompanyRoomSucceed({ ...this.about(request), switch_succeed_time: Date.now() });
    if (uid === woman.id) void this.#openRoom(request);
    else if (uid !== man.id && this.room.isOwner) showToastWidget('男、女嘉宾进入小屋啦~');
  }

  /** She goes only when the room stands. */
  async #openRoom(request: DateRequest) {
    const { man, saying } = request;
    await saying; // the others hear her yes while she is still here
    const { creatorId: liveRoomHostId, liveId: liveRoomLiveId } = this.roomInfo;
    const { actionToken } = this.room.actionAgent;
    const { openCompanyRoom } = await wayIntoCompanyRoom.load();
    if (request.isOver) return;
    let hasLeft = false;
    const isIn = await openCompanyRoom(man.id, 'LIVE', {
      ...{ liveRoomHostId, liveRoomLiveId, actionToken, startWay: this.startWay },
      isWanted: () => hasLeft || !(this.closed || request.isOver),
      leave: async () => {
        hasLeft = true;
        await this.#leave(man.id);
      },
    });
    if (!isIn && hasLeft) closeRoomPages();
  }

  /** From his own yes on, until it is over. */
  #awaitWoman(request: DateRequest) {
    const { man, woman } = request;
    if (me()?.id !== man.id) return;
    const takeBack = awaitPartner(woman.id, (start) => this.#follow(request, start));
    request.takeBack = this.atClose(takeBack);
  }

  async #follow(request: DateRequest, { roomInfo, streamId }: LiveCompanyRoomActionModel) {
    if (this.closed || !roomInfo?.kind.isCall || !roomInfo.roomId || !streamId) return;
    request.takeBack?.();
    if (this.request === request) this.#close();
    roomInfo.creator ??= request.woman;
    await this.#leave(request.woman.id);
    const { joinCompanyRoom } = await wayIntoCompanyRoom.load();
    if (!(await joinCompanyRoom(roomInfo, streamId))) closeRoomPages();
  }

  /** Without a host there is no live room. The page stays until that of the new room takes its place. */
  async #leave(partner: number) {
    const { mic, role } = this.room;
    if (role === 'guest') await mic.handleGuestOffLive({ skipGuestOffLivePostProcess: true });
    const goesOn = { jump_to_room_type: 'ROOM_COMPANY', carried_user_id_list: [partner] };
    await this.room.leaveSoon(role === 'host' ? { hostCloseRoomExtraMap: goesOn } : {});
  }

  // What the statistics are told.

  protected track(what: 'popup' | 'click' | 'reject' | 'close', request: DateRequest) {
    const side = this.sideOf(request);
    if (side) popupEvents[side][what]?.(this.about(request));
  }

  /** `reason`: 1 refused, 2 too late, 3 busy. */
  #trackFailure(request: DateRequest, reason: number, uid?: number) {
    if (request.sendUser.id !== me()?.id) return;
    trackSwitchCompanyRoomFailed({
      ...this.about(request),
      refuse_user_id: reason === 1 ? String(uid) : '',
      reason_type: reason,
    });
  }

  protected about({ man, woman, sendUser }: Partial<DateRequest>) {
    const { roomId = '', liveId = '', creatorId } = this.roomInfo;
    const text = (user?: UserInfo) => String(user?.id ?? '');
    return {
      ...{ room_id: roomId, live_id: liveId, owner_id: String(creatorId) },
      ...{ male_id: text(man), female_id: text(woman), request_user_id: text(sendUser) },
    };
  }
}

const isOneOf = ({ man, woman }: Pair, uid: number) => uid === man.id || uid === woman.id;

/** Two people of whom one is a woman and one a man. */
export function pairOf(one?: UserInfo, other?: UserInfo): Pair | undefined {
  const woman = [one, other].find((user) => user?.gender === Gender.female);
  const man = [one, other].find((user) => user?.gender === Gender.male);
  return woman && man && { woman, man };
}
