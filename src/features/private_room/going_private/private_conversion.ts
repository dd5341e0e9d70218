import { maidianApi } from '#/api/maidian';
import { toastNoAnswer } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import type { Json } from '#/base/record';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { publicRecord } from '#/control/message/sender';
import {
  type Answer,
  type Failure,
  LeavingRequest,
  LeavingTogether,
  type Step,
  secondsSince,
  whenSaid,
} from '#/features/leaving_together/leaving_together';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { within } from '#/utils/within';
import { canPayPrivateMinute } from '../private_price';
import { conversionPopup } from './confirm_popup';
import { wayIntoPrivateRoom } from './way_in';

/** The number that is sent for each answer. */
const CODES = { agreed: 0, refused: -1, busy: -1 } satisfies Record<Answer, number>;
/** In milliseconds: how long guests wait for the host's invitation. Over a slow network she needs half of it. */
const ARRIVAL = 30_000;
/** In milliseconds: how long the host waits for the server, since her phone may not know that its connection is lost. */
const PATIENCE = 5000;

/** Somebody wants the live room to become a private one. */
export class PrivateRequest extends LeavingRequest {
  /** `isFromMic`: he was on the mic when he asked, as the host is. `targetUser`: with whom he would like to be there. */
  constructor(
    sendUser: UserInfo,
    people: readonly UserInfo[],
    readonly isFromMic: boolean,
    public targetUser?: UserInfo,
  ) {
    super(sendUser, people);
  }
}

/** On the mic beside the host. */
export interface Guests {
  woman?: UserInfo;
  man?: UserInfo;
}

/** When the user last asked in a room. */
const askedAt = new WeakMap<RoomController, number>();
/** Rooms where the host announced a private room, but no invitation followed within `ARRIVAL`. */
const inVain = new WeakSet<RoomController>();
const me = () => Dadavav.instance.currentLogonUser;

/** A live room becomes a private one: when all have agreed, its host goes ahead and calls the others. */
export abstract class PrivateConversion extends LeavingTogether<PrivateRequest> {
  /** The host has begun: there is no way back. */
  isConverting = false;
  /** What it costs the user, where his button says so. */
  price = '';
  readonly asking = this.own(new Act((target?: UserInfo) => ShowProgressHud.during(this.#ask(target))));
  protected override readonly requestInterval = 120;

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

  /** Whether the user may ask: one at a time. */
  protected async reserve(): Promise<boolean> {
    return !this.request;
  }
  /** Others may again. */
  protected release() {}

  async #ask(targetUser?: UserInfo) {
    const user = me();
    if (!user || this.isConverting) return;
    if (secondsSince(askedAt.get(this.room) ?? 0) <= this.requestInterval)
      return showToastWidget('2分钟之内只能发起一次转专属呦');
    if (!(await this.reserve())) return;
    const isAlone = this.room.isOwner && this.isHostAlone;
    const extra: Json = targetUser ? { target_user: publicRecord(targetUser) } : {};
    const ask = () => this.room.sending.tellAll(this.kinds.ask, extra);
    if (this.closed || !(await (isAlone ? this.#canGoAhead() : this.isHeard(ask())))) return this.release();
    askedAt.set(this.room, Date.now());
    this.trackRequest();
    // Nobody is asked, so the host sees no popup.
    if (isAlone) await this.#convert();
    else if (!this.request) this.#open(this.#requestOf(user, targetUser)); // somebody else may have been faster
  }

  protected trackRequest() {}

  protected receiveRequest(message: RoomMessageCtrl): PrivateRequest | undefined {
    const { rcMsg, sender } = message;
    Logger.info(`${sender.id} would like a private room`);
    const isFree = sender.id === Number(rcMsg.senderUserId) && !this.request && !this.isConverting;
    if (isFree && this.mayAsk(sender.id)) return this.#open(this.#requestOf(sender), whenSaid(message));
  }

  #requestOf(sendUser: UserInfo, targetUser?: UserInfo): PrivateRequest {
    const isFromMic = sendUser.id === this.roomInfo.creatorId || !!this.room.checkUserOnLive(sendUser.id);
    return new PrivateRequest(sendUser, this.peopleFor(sendUser, isFromMic), isFromMic, targetUser);
  }

  #open(request: PrivateRequest, since?: number): PrivateRequest {
    this.awaitAnswers(request, since);
    if (request.needsMe) this.openPopup(request);
    return request;
  }

  /** `request` is missing if the host has already gone ahead. */
  protected openPopup(request?: PrivateRequest) {
    void this.showPopup(conversionPopup(this, request), { mustAnswer: true });
  }

  protected override prepare = () =>
    Promise.all([wayIntoPrivateRoom.load(), nav.prepare('/private_room'), this.#learnPrice()]);

  /** The popup tells it. */
  async #learnPrice() {
    await DorvZTConfigManager.instance.queryPrivateRoomJoinLiveConfig();
    this.update();
  }

  // Answering.

  protected override canPay = async () => (await this.#canGoAhead()) && canPayPrivateMinute(this.roomInfo.creatorId);

  /** The host's live room ends as she goes. So it is first checked that she can reach the server to open the next one. */
  async #canGoAhead(): Promise<boolean> {
    if (!this.room.isOwner) return true;
    const { roomId = '', liveId = '' } = this.roomInfo;
    const answer = await within(PATIENCE, roomAction.doGetRoomInfo(roomId, liveId));
    const isReached = !!answer && !answer.isUnknown;
    if (!isReached) toastNoAnswer();
    return isReached;
  }

  protected override say = (answer: Answer) =>
    this.room.sending.tellAll(this.kinds.answer, { response_code: CODES[answer] });

  protected receiveAnswer({ rcMsg }: RoomMessageCtrl, code: number) {
    if (!this.isConverting) this.hear(Number(rcMsg.senderUserId), code === CODES.agreed ? 'agreed' : 'refused');
  }

  /** Users who weren't asked read nothing about it. */
  protected override fail(request: PrivateRequest, why: Failure) {
    if (why === 'late' && request.awaitsMe) void this.say('refused');
    if (isMe(request.sendUser.id)) showToastWidget(why === 'late' ? '对方暂时没有回应' : '对方拒绝了你的申请');
  }

  /** Once all have agreed the host goes ahead, and the end of her stream may be known before her message arrives. */
  protected override isNeeded = (request: PrivateRequest, uid: number | undefined) =>
    request.needs(uid) && !this.isAgreed;

  // Turning.

  get isAgreed(): boolean {
    return this.isConverting || !!this.request?.isAgreed;
  }

  protected override go(request: PrivateRequest) {
    if (this.room.isOwner) void this.#convert(request);
  }

  /** The guests hear of it before their host is gone. */
  async #convert(request?: PrivateRequest) {
    if (this.isConverting) return;
    this.#begin();
    const guests = this.guests;
    const woman = this.#asked(Gender.female, request) ?? guests.woman;
    const man = request?.needs(guests.man?.id) ? guests.man : this.#asked(Gender.male, request);
    await this.room.sending.tellAll(this.kinds.convert);
    const { turnIntoPrivateRoom } = await wayIntoPrivateRoom.load();
    const { roomId = '' } = this.roomInfo;
    const isOpen = await turnIntoPrivateRoom(this.room, { woman, man });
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

  /** Whom the request would take along with the host. */
  #asked(sex: Gender, request = this.request): UserInfo | undefined {
    return request?.people.find(({ id, gender }) => id !== this.roomInfo.creatorId && gender === sex);
  }

  #begin() {
    this.isConverting = true;
    this.stopClock();
    this.update();
  }

  /**
   * The host has gone ahead. A woman comes along unasked, as it costs her nothing, and waits for it once; a man only if he
   * has agreed.
   */
  protected receiveConversion({ rcMsg }: RoomMessageCtrl) {
    const isFromHost = Number(rcMsg.senderUserId) === this.roomInfo.creatorId;
    if (!isFromHost || !this.mayFollow || this.isConverting) return;
    this.#begin();
    this.after(ARRIVAL, () => {
      inVain.add(this.room);
      this.isConverting = false;
      this.drop();
    });
    if (!this.request?.needsMe) this.openPopup();
  }

  get mayFollow(): boolean {
    const user = me();
    if (!user || this.room.isOwner || !this.kind.hasMatchmaker) return false; // other rooms may have no pictures
    if (this.request?.agreed.has(user.id)) return true;
    const isWoman = user.gender === Gender.female && this.room.role === 'guest';
    return isWoman && isMe(this.#asked(Gender.female)?.id ?? user.id) && !inVain.has(this.room);
  }

  // What the statistics are told.

  protected override track(step: Step) {
    const event = EVENTS[step];
    const { gender, role } = me() ?? {};
    const sex = gender === Gender.female ? 'female' : 'male';
    if (event) maidianApi.upload(event, 'click', { ...this.place, gender: sex, user_role: role });
  }

  /** Where it is, and what the user is there. */
  protected get place(): Json {
    const { id, gender } = me() ?? {};
    const role = id === this.roomInfo.creatorId ? 'owner' : gender === Gender.female ? 'female' : 'male';
    return { room_id: this.roomInfo.roomId, role };
  }
}

const EVENTS: Partial<Record<Step, string>> = { agree: 'turn_private_agree', reject: 'turn_private_refuse' };
