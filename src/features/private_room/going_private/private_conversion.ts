import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { Act } from '#/control/act';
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
} from '#/features/leaving_together/leaving_together';
import { type Reaction, type Reactions, toRoom } from '#/features/room/reactions';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { canPayPrivateMinute } from '../private_price';
import { conversionPopup } from './confirm_popup';
import { wayIntoPrivateRoom } from './way_in';

/** The answers as numbers in the messages. */
const CODES = { agreed: 0, refused: -1, busy: -1 } satisfies Record<Answer, number>;
/** Seconds between two requests of the user. */
const REQUEST_INTERVAL = 120;
/** Milliseconds for which guests wait for the host's invitation. */
const ARRIVAL = 30_000;

/** A request to turn the live room into a private one. */
export class PrivateRequest extends LeavingRequest {
  /** `isFromMic`: the sender is the host or a guest on the mic. `targetUser`: with whom the sender would like to go. */
  constructor(
    sendUser: UserInfo,
    people: readonly UserInfo[],
    readonly isFromMic: boolean,
    readonly targetUser?: UserInfo,
  ) {
    super(sendUser, people);
  }
}

/** The guests on the mic beside the host. */
export interface Guests {
  woman?: UserInfo;
  man?: UserInfo;
}

const me = () => Dadavav.instance.currentLogonUser;

/**
 * Turns a live room into a private one. A user asks, and `request` waits for answers. Once all have agreed, the host's
 * app tells the others that it `isConverting`, closes the live room, opens the private one and invites them there.
 *
 * The two subclasses are the newer and the older way to ask; `conversionOf` tells which one a room uses.
 */
export abstract class PrivateConversion extends LeavingTogether<PrivateRequest> {
  /** The host's app is turning the room into a private one. */
  isConverting = false;
  /** Shown on the button that agrees. */
  price = '';
  readonly asking = this.own(new Act((target?: UserInfo) => ShowProgressHud.during(this.#ask(target))));
  #askedAt = 0;

  protected abstract readonly kinds: Record<'ask' | 'answer' | 'cancel' | 'convert', Kind>;
  /** What the popup says. */
  abstract readonly words: { title: string; hostAsks: string; guestAsks: string; hasRemark: boolean };
  /** Who has to agree to a request, the sender among them. */
  protected abstract peopleFor(sender: UserInfo, isFromMic: boolean): UserInfo[];
  /** Whether the host has nobody to ask. */
  protected abstract readonly isHostAlone: boolean;
  /** What the statistics call `gender`. */
  protected abstract genderCodeOf(request: PrivateRequest, guests: Guests): number;

  /** Whether the user may ask now: there is one request at a time. */
  protected abstract reserve(): Promise<boolean>;
  /** Undoes `reserve`. */
  protected release?(): void;
  /** The user has asked. */
  protected onAsked?(): void;
  /** Another user has asked this one. */
  protected onInvited?(): void;
  /** The host's private room is open. */
  protected onConverted?(request: PrivateRequest): void;

  /** What others' messages do. Only a request, for `receiveRequest`, does something else in each of the two ways. */
  protected reactionsWith(receiveRequest: Reaction): Reactions {
    const { ask, answer, cancel, convert } = this.kinds;
    return {
      [ask]: toRoom(receiveRequest),
      [answer]: toRoom(({ rcMsg }, { response_code: code = -1 }) => {
        const isYes = Number(code) === CODES.agreed;
        if (!this.isConverting) this.receiveAnswer(Number(rcMsg.senderUserId), isYes ? 'agreed' : 'refused');
      }),
      [cancel]: toRoom(() => this.isConverting || this.drop()),
      [convert]: toRoom(() => this.receiveConversion()),
    };
  }

  protected get guests(): Guests {
    const [, woman, man] = this.room.onLiveUsersController.onLiveItems.map(({ onLiveUser }) => onLiveUser?.publisher);
    return { woman, man };
  }

  // Asking.

  async #ask(targetUser?: UserInfo) {
    const user = me();
    if (!user || this.isConverting) return;
    if (secondsSince(this.#askedAt) <= REQUEST_INTERVAL) return showToastWidget('2分钟之内只能发起一次转专属呦');
    if (!(await this.reserve()) || this.closed) return;
    const isAlone = this.room.isOwner && this.isHostAlone;
    const extra: Json = targetUser ? { target_user: publicRecord(targetUser) } : {};
    if (!isAlone && !(await this.wasSent(this.room.sending.tellAll(this.kinds.ask, extra)))) return this.release?.();
    this.#askedAt = Date.now();
    this.onAsked?.();
    if (isAlone) await this.#convert();
    else if (!this.request) this.#open(this.#requestOf(user, targetUser));
  }

  protected receiveRequest({ sender }: RoomMessageCtrl, targetUser?: UserInfo) {
    Logger.info(`${sender.id} would like a private room`);
    if (this.kind.hasMatchmaker && !this.request && !this.isConverting) this.#open(this.#requestOf(sender, targetUser));
  }

  #requestOf(sendUser: UserInfo, targetUser?: UserInfo): PrivateRequest {
    const isFromMic = sendUser.id === this.roomInfo.creatorId || !!this.room.checkUserOnLive(sendUser.id);
    return new PrivateRequest(sendUser, this.peopleFor(sendUser, isFromMic), isFromMic, targetUser);
  }

  #open(request: PrivateRequest) {
    this.awaitAnswers(request);
    if (request.needsMe) this.#openPopup(request);
    if (request.awaitsMe) this.onInvited?.();
  }

  /** Without a request it only says that the host is converting the room. */
  #openPopup(request?: PrivateRequest) {
    void this.showPopup(conversionPopup(this, request), { mustAnswer: true });
  }

  // Answering.

  protected override canPay = () => canPayPrivateMinute(this.roomInfo.creatorId);

  protected override sendAnswer = (answer: Answer) =>
    this.room.sending.tellAll(this.kinds.answer, { response_code: CODES[answer] });

  protected override onFailed(request: PrivateRequest, why: Failure) {
    if (why === 'late' && request.awaitsMe) void this.sendAnswer('refused');
  }

  /**
   * A request ends when one of its people leaves the mic. Once all have agreed the host leaves it to convert the room, and
   * the others may hear of that before they hear of the conversion.
   */
  override onSeatLeft({ publisher }: LiveRoomOnLiveUser) {
    const { request } = this;
    if (request?.needs(publisher?.id) && !request.isAgreed && !this.isConverting) this.drop();
  }
  override onOffLive() {
    if (this.request?.needsMe) this.drop();
  }

  // Converting.

  protected override onAllAgreed(request: PrivateRequest) {
    if (this.room.isOwner) void this.#convert(request);
  }

  async #convert(request?: PrivateRequest) {
    if (this.isConverting) return;
    this.#begin();
    const { guests } = this;
    const asked = (sex: Gender) =>
      request?.people.find(({ id, gender }) => id !== this.roomInfo.creatorId && gender === sex);
    const invited = { woman: asked(Gender.female) ?? guests.woman, man: asked(Gender.male) };
    await this.room.sending.tellAll(this.kinds.convert); // before the room closes for the guests
    const { turnIntoPrivateRoom } = await wayIntoPrivateRoom.load();
    const { roomId = '' } = this.roomInfo;
    if (!(await turnIntoPrivateRoom(this.room, invited)) || !request) return;
    this.onConverted?.(request);
    const genderCode = String(this.genderCodeOf(request, guests));
    maidianApi.upload('turn_private_successful', 'click', {
      from_room_id: roomId,
      to_room_id: roomId,
      gender: genderCode,
    });
  }

  #begin() {
    this.isConverting = true;
    this.stopClock();
    this.update();
  }

  /** The host converts the room, and will invite the user to the private one. */
  receiveConversion() {
    if (!this.mayFollow || this.isConverting) return;
    this.#begin();
    this.after(ARRIVAL, () => {
      this.isConverting = false;
      this.drop();
    });
    if (!this.request?.needsMe) this.#openPopup();
  }

  /** Users who have agreed follow the host. So does the woman on the mic, who pays nothing and isn't asked. */
  get mayFollow(): boolean {
    const user = me();
    if (!user || this.room.isOwner || !this.kind.hasMatchmaker) return false;
    return !!this.request?.agreed.has(user.id) || (user.gender === Gender.female && this.room.role === 'guest');
  }

  // What the statistics are told.

  protected override track(step: Step) {
    const event = EVENTS[step];
    const { gender, role } = me() ?? {};
    const sex = gender === Gender.female ? 'female' : 'male';
    if (event) maidianApi.upload(event, 'click', { ...this.place, gender: sex, user_role: role });
  }

  /** The room, and the user's role in it. */
  protected get place(): Json {
    const { id, gender } = me() ?? {};
    const role = id === this.roomInfo.creatorId ? 'owner' : gender === Gender.female ? 'female' : 'male';
    return { room_id: this.roomInfo.roomId, role };
  }
}

const EVENTS: Partial<Record<Step, string>> = { agree: 'turn_private_agree', reject: 'turn_private_refuse' };
