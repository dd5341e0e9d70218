import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import type { Json } from '#/base/record';
import { Act } from '#/control/act';
import type { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { Askers } from '#/features/room/askers';
import type { RoomController } from '#/features/room/room_controller';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { attempt } from '#/utils/attempt';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showConfirmPopup } from './confirm_popup';
import { canPayPrivateMinute } from './private_price';
import { wayIntoPrivateRoom } from './way_in';

const AGREED = 0;
const REFUSED = -1;
/** So long the guests wait for their host to call them, in milliseconds. */
const ARRIVAL = 15_000;
/** In seconds: so long a request can be agreed to … */
const PATIENCE = 30;
/** … and so long nobody asks again. */
const PAUSE = 120;

/** Somebody wants the live room to become a private one. Whatever is answered belongs to one of these. */
export interface PrivateRequest {
  readonly sendUser: UserInfo;
  /** With whom he would like to be there. */
  readonly targetUser?: UserInfo;
  /** Whose yes it takes, his own included. */
  readonly people: readonly UserInfo[];
  /** He was on the mic when he asked, as the host is. */
  readonly isFromMic: boolean;
  /** By id. */
  readonly agreed: Set<number>;
  readonly startedAt: number;
  secondsLeft: number;
}

/** On the mic beside the host. */
export interface Guests {
  woman?: UserInfo;
  man?: UserInfo;
}

/** When somebody last asked in a room, whichever way. */
const askedAt = new WeakMap<RoomController, number>();
const me = () => Dadavav.instance.currentLogonUser;

/** A live room becomes a private one when all agree who are asked. Then its host goes ahead, and calls the others. */
export abstract class PrivateConversion extends RoomFeature {
  /** While it waits for answers, and while the host opens the other room. */
  request?: PrivateRequest;
  /** The host has begun: there is no way back. */
  isConverting = false;
  /** What it costs the user, where his button says so. */
  price = '';
  readonly agreeing = this.own(new Act(() => this.#agree()));
  readonly asking = this.own(new Act((target?: UserInfo) => this.#ask(target)));
  readonly #askers = new Askers();
  #closePopup = () => {};
  #stopClock = () => {};

  protected abstract readonly kinds: Record<'ask' | 'answer' | 'convert', Kind>;
  /** What the popup says. */
  abstract readonly words: { title: string; hostAsks: string; guestAsks: string; hasRemark: boolean };
  protected abstract peopleFor(sender: UserInfo, isFromMic: boolean): UserInfo[];
  /** Whether the host has nobody to ask. */
  protected abstract readonly isHostAlone: boolean;

  protected get guests(): Guests {
    const [, woman, man] = this.room.onLiveUsersController.onLiveItems.map(({ onLiveUser }) => onLiveUser?.publisher);
    return { woman, man };
  }

  // Asking.

  /** Not while others ask. */
  protected async mayAsk(): Promise<boolean> {
    return !this.request;
  }

  async #ask(targetUser?: UserInfo) {
    const user = me();
    if (!user || this.isConverting) return;
    if (Math.trunc((Date.now() - (askedAt.get(this.room) ?? 0)) / 1000) <= PAUSE)
      return void showToastWidget('2分钟之内只能发起一次转专属呦');
    if (!(await this.mayAsk()) || this.closed) return;
    askedAt.set(this.room, Date.now());
    this.trackRequest();
    if (this.room.isOwner && this.isHostAlone) return void this.#convert();
    const extra: Json = targetUser ? { target_user: targetUser.toJson() } : {};
    if (!(await this.room.sending.tellAll(this.kinds.ask, extra)) || this.closed) return;
    this.#open(user, targetUser);
  }

  protected trackRequest() {}

  protected receiveRequest({ rcMsg, sender }: RoomMessageCtrl, targetUser?: UserInfo) {
    Logger.info(`${sender.id} would like a private room`);
    const isFree = sender.id === Number(rcMsg.senderUserId) && !this.request && !this.isConverting;
    if (isFree && this.#askers.hear(sender.id, PAUSE)) this.#open(sender, targetUser);
  }

  #open(sendUser: UserInfo, targetUser?: UserInfo) {
    const now = Date.now();
    const isFromMic = sendUser.id === this.roomInfo.creatorId || !!this.room.checkUserOnLive(sendUser.id);
    const people = this.peopleFor(sendUser, isFromMic);
    const agreed = new Set([sendUser.id]);
    const request = { sendUser, targetUser, people, isFromMic, agreed, startedAt: now, secondsLeft: PATIENCE };
    this.request = request;
    this.#stopClock = this.every(1000, () => this.#tick(request));
    if (this.isAsked(request)) {
      this.showPopup(request);
      // Once all have agreed, nobody waits for long to be called.
      void attempt('private room', () => Promise.all([wayIntoPrivateRoom.load(), nav.prepare('/private_room')]));
    }
    this.update();
  }

  /** Whether the user's own yes counts. */
  isAsked = ({ people }: PrivateRequest) => people.some(({ id }) => id === me()?.id);
  mayAnswer = (request: PrivateRequest) => this.isAsked(request) && !request.agreed.has(me()?.id ?? 0);

  protected showPopup(request?: PrivateRequest) {
    const popup = showConfirmPopup(this, request);
    this.#closePopup = this.atClose(popup.close);
  }

  /** Who only watched it says nothing when it is over. */
  #tick(request: PrivateRequest) {
    const elapsed = Math.trunc((Date.now() - request.startedAt) / 1000);
    request.secondsLeft = Math.max(0, PATIENCE - elapsed);
    this.update();
    if (elapsed < PATIENCE || this.request !== request) return;
    if (this.mayAnswer(request)) void this.#say(REFUSED);
    this.#tellAsker(request, '对方暂时没有回应');
    this.drop();
  }

  // Answering.

  #say = (response_code: number) => this.room.sending.tellAll(this.kinds.answer, { response_code });

  async #agree() {
    const { request } = this;
    const user = me();
    if (!request || !user || !this.mayAnswer(request)) return;
    if (!(await canPayPrivateMinute(this.roomInfo.creatorId))) return;
    if (this.request !== request) return; // it was over while his diamonds were counted
    request.agreed.add(user.id);
    this.update();
    this.#track('turn_private_agree');
    await this.#say(AGREED);
    this.#convertWhenAgreed(request);
  }

  refuse() {
    const { request } = this;
    if (!request || !this.mayAnswer(request)) return;
    void this.#say(REFUSED);
    this.drop();
    this.#track('turn_private_refuse');
  }

  protected receiveAnswer({ rcMsg }: RoomMessageCtrl, code: number) {
    const { request } = this;
    const uid = Number(rcMsg.senderUserId);
    if (!request || uid === me()?.id || !request.people.some(({ id }) => id === uid) || this.isConverting) return;
    if (code !== AGREED) {
      this.#tellAsker(request, '对方拒绝了你的申请');
      return this.drop();
    }
    request.agreed.add(uid);
    this.update();
    this.#convertWhenAgreed(request);
  }

  #tellAsker({ sendUser }: PrivateRequest, why: string) {
    if (sendUser.id === me()?.id) showToastWidget(why);
  }

  /** Whoever is missing can't come along. */
  override onSeatLeft = ({ publisher }: { publisher?: UserInfo }) => {
    const isNeeded = this.request?.people.some(({ id }) => id === publisher?.id);
    if (isNeeded && !this.isAgreed) this.drop();
  };

  drop() {
    this.request = undefined;
    this.#stopClock();
    this.#closePopup();
    this.update();
  }

  // Turning.

  /** The host goes ahead. That her stream has ended, or her room, may be known before she says so. */
  get isAgreed(): boolean {
    const { request, isConverting } = this;
    return isConverting || !!request?.people.every(({ id }) => request.agreed.has(id));
  }

  #convertWhenAgreed(request: PrivateRequest) {
    if (this.request === request && this.isAgreed && this.room.isOwner) void this.#convert(request);
  }

  /** The guests hear of it before their host is gone. */
  async #convert(request?: PrivateRequest) {
    if (this.isConverting) return;
    this.#begin();
    const guests = this.guests;
    const man = request?.people.find(({ id, gender }) => id !== this.roomInfo.creatorId && gender === Gender.male);
    await this.room.sending.tellAll(this.kinds.convert);
    const { turnIntoPrivateRoom } = await wayIntoPrivateRoom.load();
    const { roomId = '' } = this.roomInfo;
    const isOpen = await turnIntoPrivateRoom(this.room, { woman: guests.woman, man: man ?? guests.man });
    if (!isOpen || !request) return;
    this.trackSuccess(request);
    const gender = String(this.guestCode(request, guests));
    maidianApi.upload('turn_private_successful', 'click', { from_room_id: roomId, to_room_id: roomId, gender });
  }

  protected trackSuccess(_request: PrivateRequest) {}

  /** What the statistics call `gender`. */
  protected guestCode({ people }: PrivateRequest, _guests: Guests): number {
    return people.length;
  }

  #begin() {
    this.isConverting = true;
    this.#stopClock();
    this.update();
  }

  /** The host has gone ahead. A woman comes along unasked, as it costs her nothing; a man only if he has agreed. */
  protected receiveConversion({ rcMsg }: RoomMessageCtrl) {
    if (Number(rcMsg.senderUserId) !== this.roomInfo.creatorId || !this.mayFollow) return;
    this.#begin();
    this.after(ARRIVAL, () => {
      this.isConverting = false;
      this.drop();
    });
    if (!this.request || !this.isAsked(this.request)) this.showPopup();
  }

  get mayFollow(): boolean {
    const user = me();
    if (!user || this.room.isOwner) return false;
    if (this.request?.agreed.has(user.id)) return true;
    return user.gender === Gender.female && this.room.role === 'guest';
  }

  #track(event: string) {
    const { gender, role } = me() ?? {};
    const sex = gender === Gender.female ? 'female' : 'male';
    maidianApi.upload(event, 'click', { ...this.place, gender: sex, user_role: role });
  }

  /** For the statistics: where it is, and what the user is there. */
  protected get place(): Json {
    const { id, gender } = me() ?? {};
    const role = id === this.roomInfo.creatorId ? 'owner' : gender === Gender.female ? 'female' : 'male';
    return { room_id: this.roomInfo.roomId, role };
  }
}
