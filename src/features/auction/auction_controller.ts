import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { int, isMap, type Json, mapsIn } from '#/base/record';
import { anew } from '#/base/shared';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { untilAnswered } from '#/control/until_told';
import type { Reactions } from '#/features/room/reactions';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { AuctionModel, Role } from '#/model/auction_record';
import { Dadavav } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { attempt } from '#/utils/attempt';
import { dumpUser } from '#/utils/dump_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { AuctionLights } from './lights';
import {
  AuctionGuestController,
  AuctionInfoController,
  AuctionRankController,
  AuctionVipController,
  PLACES,
  type VipSeat,
} from './parts';

declare module '#/base/events' {
  interface AppEvents {
    /** A bidder has reached a light. `path`: of its animation. */
    auction_show_light_svga: { id: number; path: string; level: number };
  }
}

/** What of an auction has changed: the types of its messages. */
export enum Change {
  all,
  wish,
  setting,
  auctioneer,
  bids,
  host,
  vips,
  result,
  notice,
  hosts,
  lock,
}

export enum Result {
  passedIn = 1,
  sold,
  over,
}

/** A user's part in an auction. Of the bidders, only the leaders are on the mic. */
type AuctionPartName = 'auctioneer' | 'bidder' | VipSeat | 'owner' | 'host';

/** The best bidders. Each has a card, on which the lights go on. */
const LEADERS = 3;
/** Milliseconds from a bid until its light goes on: the rank is drawn first. */
const LIGHT = 50;

/**
 * A wish auction as the server leads it. A user on the wish seat, the auctioneer, offers a friendship for some days;
 * others bid for it with gifts, and the owner of the room or its host ends the round.
 *
 * The record is loaded on entering and after each round, and kept up to date by messages. `auction_mic.ts` has the
 * seats and streams, `auction_rounds.ts` the way from one round to the next.
 */
export class AuctionController extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.changeAuctionInfo]: (_message, extra) => this.handleUpdateAuction(extra),
  };

  /**
   * The round, the notice, the lock and the list of hosts. The wish and the people of the stage are in the parts below.
   */
  auctionModel = new AuctionModel();
  /** False until the server has told who has a part in the auction. */
  isLoaded = false;

  readonly infoController = this.own(new AuctionInfoController());
  readonly guestController = this.own(new AuctionGuestController(() => this.roomInfo));
  readonly rankController = this.own(new AuctionRankController());
  readonly vipController = this.own(new AuctionVipController());
  readonly lights = new AuctionLights();

  override onInit() {
    const changed = ({ publisher }: LiveRoomOnLiveUser) => this.updateStreamStatus(publisher?.id);
    const listener = { onUserJoinLive: changed, onUserOffLive: changed };
    this.atClose(this.room.onLiveUsersController.registerOnLiveUserChangedListener(listener));
  }
  override async onEntered() {
    this.after(AFTER_PICTURES, () =>
      attempt('auction lights', async () => {
        if (await this.lights.getZtConfig()) this.rankController.update();
      }),
    );
    await this.getAuctionInfo();
    this.room.auctionShows?.onRoomNoticeBtnTap(true);
  }
  override onMessagesMissed() {
    void this.getAuctionInfo();
  }

  // The record.

  /** Loads the whole auction. */
  readonly getAuctionInfo = anew(async () => {
    void this.room.newRequestJoinLiveUsersController.getRequestUsers();
    const answer = await untilAnswered(this, () => auctionAction.doGetAuctionInfo(this.roomInfo.liveId ?? ''));
    const told = answer?.read((data) => AuctionModel.fromJson(data));
    if (told) this.#take(told);
    else if (answer) toastFailure(answer);
  });

  #take(told: AuctionModel) {
    const { lot, role = new Role() } = told;
    this.auctionModel = told;
    this.isLoaded = true;
    this.infoController.setting = false;
    this.infoController.updateInfo(lot);
    this.infoController.updateAuctioneer(role.auctioneer);
    this.rankController.updateBidder(role.bidder);
    this.vipController.updateVip(role);
    this.guestController.creator = role.owner ?? this.guestController.creator;
    this.guestController.updateHost(role.host);
    this.update();
    void this.room.auctionMic?.handleUserNeedChangeStream();
  }

  // Messages.

  handleUpdateAuction(message: Json) {
    const type: Change = int(0).read(message.type ?? 0);
    Logger.info(`auction handleUpdateAuction ${Change[type]}`);
    // Bids can come by the dozen, so only their rank is read.
    const hasRecord = message.data != null && type !== Change.bids;
    this.#changes[type]?.(hasRecord ? AuctionModel.fromJson(message.data) : undefined, message);
    void this.room.auctionMic?.handleUserNeedChangeStream();
  }

  /** By message type. `told`: the part of the record that is new. */
  readonly #changes: Record<Change, (told: AuctionModel | undefined, message: Json) => unknown> = {
    [Change.all]: () => this.getAuctionInfo(),
    [Change.wish]: (told) => told && this.#offer(told),
    [Change.setting]: (_told, { setting }) => this.#showSetting(setting === 1),
    [Change.auctioneer]: (told) => this.infoController.updateAuctioneer(told?.role?.auctioneer),
    [Change.bids]: (_told, { data }) => this.#rank(data),
    [Change.host]: (told) => told && this.guestController.updateHost(told.role?.host),
    [Change.vips]: (told) => told && this.vipController.updateVip(told.role),
    [Change.result]: (told, { auction_result }) =>
      this.handleShowResult(int(0).read(auction_result ?? Result.passedIn), told),
    [Change.notice]: (told) => told && this.#announce(told),
    [Change.hosts]: (told) => told?.role && this.#setHosts(told.role.hostList),
    [Change.lock]: (told) => told?.lock && this.#setLock(told.lock),
  };

  /** A new round begins. */
  #offer({ lot, recordId }: AuctionModel) {
    this.infoController.updateInfo(lot);
    if (recordId) this.auctionModel.recordId = recordId;
    this.room.auctionShows?.show({ kind: 'countDown' });
    void this.getAuctionInfo();
  }

  /** The auctioneer begins or ends setting a wish. */
  #showSetting(setting: boolean) {
    if (this.infoController.goods) return;
    this.infoController.setting = setting;
    this.infoController.update();
  }

  #rank(data: unknown) {
    const bidders = isMap(data) && isMap(data.role) ? mapsIn(data.role.bidder) : [];
    this.rankController.updateBidder(Role.fromJson({ bidder: bidders.slice(0, PLACES) }).bidder);
    for (const { id, light_level } of bidders.slice(0, LEADERS)) {
      const level = Number(light_level);
      const path = this.lights.lightSvgas[level - 1];
      if (path) this.after(LIGHT, () => emiter.emit('auction_show_light_svga', { id: Number(id), path, level }));
    }
  }

  /** The end of a round. A sale in another round is ignored. */
  handleShowResult(result: Result, told?: AuctionModel) {
    Logger.info(`auction show result:${result}`);
    if (result === Result.sold && told?.recordId !== this.auctionModel.recordId) return;
    const { auctioneer, goodsName: wish, gift } = this.infoController;
    const [winner] = this.rankController.bidders;
    if (result === Result.sold) this.room.auctionShows?.show({ kind: 'sold', auctioneer, winner, wish, gift });
    if (result === Result.passedIn) this.room.auctionShows?.show({ kind: 'passedIn', auctioneer });
    if (result === Result.over) showToastWidget('本轮心愿已结束');
    void this.getAuctionInfo();
  }

  #announce({ notice, noticeTitle }: AuctionModel) {
    Object.assign(this.auctionModel, { notice, noticeTitle });
    this.room.auctionShows?.onRoomNoticeBtnTap(true);
  }

  #setHosts(hostList: UserInfo[]) {
    this.auctionModel.role ??= new Role();
    this.auctionModel.role.hostList = hostList;
    this.guestController.update();
  }

  #setLock(lock: AuctionModel['lock']) {
    this.auctionModel.lock = lock;
    this.guestController.update();
  }

  // Who is who.

  /** 1 once the wish of this round is sold. */
  getAuctionState(): number {
    return this.auctionModel.recordId ? (this.auctionModel.state ?? 0) : 0;
  }
  /** Between two rounds there is none. */
  get hasRound(): boolean {
    return !['', '0'].includes(this.auctionModel.recordId);
  }

  /** Names what can be bid for at the moment: it changes once the wish is sold or taken back. */
  get onOffer(): string {
    const { auctioneer, gift } = this.infoController;
    return [this.auctionModel.recordId, this.getAuctionState(), auctioneer?.id, gift?.id].join();
  }

  checkUserIsHost(uid: number | undefined): boolean {
    return !!uid && this.guestController.host?.id === uid;
  }
  checkUserIsAuctioneer(uid: number | undefined): boolean {
    return !!uid && this.infoController.auctioneer?.id === uid;
  }
  checkUserIsHostList(uid: number | undefined): boolean {
    return !!uid && !!this.auctionModel.role?.checkUserIsHostList(uid);
  }
  /** The owner or the host. */
  checkUserLeads(uid = Dadavav.instance.currentLogonUser?.id): boolean {
    return this.guestController.checkUserIsCreator(uid) || this.checkUserIsHost(uid);
  }

  /** The part for which a user is on the mic. A seat counts before a place in the rank. */
  partOf(uid: number | undefined): AuctionPartName | undefined {
    if (!uid) return;
    if (this.checkUserIsAuctioneer(uid)) return 'auctioneer';
    const seat = this.vipController.seatOf(uid);
    if (seat) return seat;
    if (this.checkUserIsHost(uid)) return 'host';
    if (this.rankController.bidders.slice(0, LEADERS).some((bidder) => bidder?.id === uid)) return 'bidder';
    if (this.guestController.checkUserIsCreator(uid)) return 'owner';
  }
  checkUserHasSeat(uid: number | undefined): boolean {
    return !!this.partOf(uid);
  }

  // Changes of people on the stage.

  #partsWith(uid: number | undefined) {
    const parts = [this.infoController, this.rankController, this.vipController, this.guestController];
    return parts.filter(({ people }) => !!uid && people.some((user) => user?.id === uid));
  }

  /** The user has come to the mic or left it. */
  updateStreamStatus(uid: number | undefined) {
    for (const part of this.#partsWith(uid)) part.update();
  }

  /** The user's profile has changed. */
  handleUserInfoUpdate(user: UserInfo) {
    for (const part of this.#partsWith(user.id)) {
      for (const shown of part.people) if (shown?.id === user.id) dumpUser(user, shown);
      part.update();
    }
  }
}
