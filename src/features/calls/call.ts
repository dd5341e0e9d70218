import { repeated } from '#/api/request';
import { Controller, registry } from '#/base/controller';
import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { settings } from '#/config/settings';
import { loadRooms } from '#/features/room/jump_to_room';
import type { CompanyActionOpType, LiveCompanyRoomActionModel } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { keepAwake } from '#/platform/device/awake';
import { streamEngine } from '#/platform/stream/engine';
import { attempt } from '#/utils/attempt';
import { opened } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { awaitPartner } from './awaited_partners';
import { type CallAction, type CallParties, doCallAction } from './call_action';
import { renewPrice } from './price';

const PAGE = '/live_one_call_page';
const ROOM = '/company_room';
/** Longest wait from the answer until the room is open, in milliseconds. */
const PATIENCE = 30_000;
/** Milliseconds until the room's page covers that of the call. */
const ARRIVED = 500;
export const NOT_MET = '视频通话连接失败，请稍后重试';

/**
 * A video call, from the tap or the first ring until the two are in their room or it is over. There is one at a time: it
 * stands in the registry, and ends with the login. Pages and banners only show it.
 */
export abstract class CompanyCall extends Controller {
  /** True for a call by the user, false for one to the user. */
  abstract readonly isOwn: boolean;
  /** The server's id of the call. */
  companyRecordId = '';
  /** Answered: the woman's app is opening the room. */
  isAnswered = false;
  #view?: { close(): void };
  #isEntering = false;
  #isOver = false;

  constructor(readonly user: UserInfo) {
    super();
    keepAwake('call', true);
    this.atClose(() => keepAwake('call', false));
    void attempt('room for two', () => Promise.all([loadRooms(), nav.prepare(ROOM)]));
    void attempt('price of a call', () => renewPrice(this));
  }

  static get current(): CompanyCall | undefined {
    return registry.find(CompanyCall);
  }

  /** An action of the other user or of the server about this call. */
  protected abstract onAction(action: CompanyActionOpType): unknown;
  /** Stops the ringing. */
  protected abstract silence(): void;

  get parties(): CallParties {
    const me = Dadavav.instance.currentLogonUser;
    const [mine, theirs] = [me?.id ?? 0, this.user.id];
    const [caller, receiver] = this.isOwn ? [mine, theirs] : [theirs, mine];
    const isCallerWoman = (this.isOwn ? me : this.user)?.gender === Gender.female;
    return { caller, owner: isCallerWoman ? caller : receiver, receiver, companyRecordId: this.companyRecordId };
  }

  /** The fields of statistics that name the call. */
  get statistics() {
    const { caller: uid, receiver: to_uid } = this.parties;
    return { uid, to_uid, company_record_id: Number(this.companyRecordId) || 0 };
  }

  /** Handles an action if it belongs to this call. */
  async hear(action: LiveCompanyRoomActionModel, senderId: number) {
    if (this.#isForThisCall(action, senderId) && !this.#isOver) await this.onAction(action.actionType);
  }

  #isForThisCall({ companyRecordId }: LiveCompanyRoomActionModel, senderId: number): boolean {
    if (senderId !== this.user.id && !settings.serverAccounts.includes(senderId)) return false;
    return companyRecordId ? companyRecordId === this.companyRecordId : senderId === this.user.id;
  }

  // The page or banner of the call. If something else closes it, the call ends.

  protected showPage() {
    const page = opened(() => nav.push(PAGE, { call: this }));
    this.#view = page;
    void page.answer.then(() => this.#view === page && this.giveUp());
  }

  protected show(view: { close(): void }) {
    this.hide();
    this.#view = view;
  }

  protected hide() {
    const view = this.#view;
    this.#view = undefined;
    view?.close();
  }

  // The way to the room.

  /** The user wants the call: from now on a man's app follows the woman's into their room. */
  protected agree() {
    streamEngine.room.prepare(); // connects early, while the two wait for their room
    this.atClose(awaitPartner(this.user.id, (start) => this.#follow(start)));
  }

  /** The call was answered: opens the room, or waits for it. */
  protected async meet() {
    if (this.isAnswered) return;
    this.isAnswered = true;
    this.silence();
    this.update();
    if (!opensRoom()) return void this.after(PATIENCE, () => this.giveUp(NOT_MET));
    const { openCompanyRoom } = await import('./enter_call_room');
    const { companyRecordId, user } = this;
    const isWanted = () => !this.#isOver;
    await this.#enter(() => openCompanyRoom(user.id, 'IM', { companyRecordId, isWanted }));
  }

  async #follow({ roomInfo, streamId, companyRecordId }: LiveCompanyRoomActionModel) {
    if (!roomInfo?.kind.isCall || !streamId || this.#isOver || opensRoom()) return;
    if (companyRecordId && this.companyRecordId && companyRecordId !== this.companyRecordId) return;
    this.isAnswered = true;
    this.silence();
    this.update();
    Object.assign(roomInfo, { creator: this.user, owner: this.user.id });
    const { joinCompanyRoom } = await import('./enter_call_room');
    await this.#enter(() => joinCompanyRoom(roomInfo, streamId, () => !this.#isOver));
  }

  async #enter(way: () => Promise<boolean>) {
    if (this.#isEntering) return;
    this.#isEntering = true;
    if (!(await way())) return this.giveUp(); // the user was told why
    const view = this.#view;
    this.#view = undefined;
    if (view) setTimeout(() => view.close(), ARRIVED);
    this.finish();
  }

  // The end.

  /** Ends the call for both. `why`: told to the user. */
  protected giveUp(why?: string) {
    if (this.#isOver) return;
    this.tell(this.isOwn ? 'cancel' : 'refuse');
    this.finish(why);
  }

  protected tell(what: CallAction) {
    const { companyRecordId, parties } = this;
    if (companyRecordId) void repeated(() => doCallAction(what, parties));
  }

  /** Ends the call on this phone. */
  finish(why?: string) {
    if (this.#isOver) return;
    this.#isOver = true;
    Logger.info(`call ${this.companyRecordId} with ${this.user.id} is over`);
    if (why) showToastWidget(why);
    if (CompanyCall.current === this) registry.delete(CompanyCall);
  }

  override onClose() {
    this.giveUp(); // the user logs out
    this.silence();
    this.hide();
  }
}

/** The woman's app opens the room, the man's follows. */
const opensRoom = () => Dadavav.instance.currentLogonUser?.gender === Gender.female;
