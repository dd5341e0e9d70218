import { type AuctionRole, auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { int, isMap, type Json } from '#/base/record';
import { anew } from '#/base/shared';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { UserCacheManager } from '#/control/user/user_cache_manager';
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

/** What of an auction has changed, in the order of its messages. */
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
const PEOPLE_CHANGE = [Change.wish, Change.auctioneer, Change.bids, Change.host, Change.vips];

export enum Result {
  passedIn = 1,
  sold,
  over,
}

/** What somebody is in an auction. Only the best three bidders have a place on the mic. */
type AuctionPartName = 'auctioneer' | 'bidder' | VipSeat | 'owner' | 'host';

const BIDDERS_ON_MIC = 3;
/** In milliseconds: after a lost answer. */
const RETRY = 5000;
/** The rank comes first, then its lights. */
const LIGHT = 50;

/** Bids come too fast to load the whole record after each. */
function rankIn(data: unknown): Json {
  const { bidder } = isMap(data) && isMap(data.role) ? data.role : {};
  return { role: { bidder: Array.isArray(bidder) ? bidder.slice(0, PLACES) : [] } };
}

interface News {
  type: Change;
  told?: AuctionModel;
  message: Json;
}

/**
 * A wish auction as this room has it: the wish and the people of the stage. The server leads it. Its messages take effect
 * in the order in which they come, at once; what they don't tell of people follows. `auction_mic.ts` keeps the streams in line.
 */
export class AuctionController extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.changeAuctionInfo]: (_message, extra) => this.handleUpdateAuction(extra),
  };

  /** The round, the notice, the lock and the list of hosts. Everybody else stands in the parts below. */
  auctionModel = new AuctionModel();
  /** False until the server has told who has a part in the auction. */
  isLoaded = false;

  readonly infoController = this.own(new AuctionInfoController());
  readonly guestController = this.own(new AuctionGuestController(() => this.roomInfo));
  readonly rankController = this.own(new AuctionRankController());
  readonly vipController = this.own(new AuctionVipController());
  readonly lights = new AuctionLights();

  /** Messages that came while the record was being loaded. */
  #news: News[] = [];
  readonly #known = new Map<number, UserInfo | undefined>();

  override onInit() {
    const changed = ({ publisher }: LiveRoomOnLiveUser) => this.updateStreamStatus(publisher?.id);
    const listener = { onUserJoinLive: changed, onUserOffLive: changed };
    this.atClose(this.room.onLiveUsersController.registerOnLiveUserChangedListener(listener));
  }
  override onEntered() {
    void this.getAuctionInfo();
    this.after(AFTER_PICTURES, () =>
      attempt('auction lights', async () => {
        if (await this.lights.getZtConfig()) this.rankController.update();
      }),
    );
  }
  override onMessagesMissed() {
    void this.getAuctionInfo();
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

  /** For what one bids: another thing, once the wish is sold or taken back. */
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

  /** The part for which somebody is on the mic. A seat counts before a place in the rank. */
  partOf(uid: number | undefined): AuctionPartName | undefined {
    if (!uid) return;
    if (this.checkUserIsAuctioneer(uid)) return 'auctioneer';
    const seat = this.vipController.seatOf(uid);
    if (seat) return seat;
    if (this.checkUserIsHost(uid)) return 'host';
    if (this.rankController.bidders.slice(0, BIDDERS_ON_MIC).some((bidder) => bidder?.id === uid)) return 'bidder';
    if (this.guestController.checkUserIsCreator(uid)) return 'owner';
  }
  checkUserHasSeat(uid: number | undefined): boolean {
    return !!this.partOf(uid);
  }

  // What the server tells.

  /** Loads the whole auction. */
  readonly getAuctionInfo = anew(async () => {
    if (!this.room.isRegistered) return;
    this.#news = [];
    const answer = await this.whileOpen(auctionAction.doGetAuctionInfo(this.roomInfo.liveId ?? ''));
    if (!answer) return;
    const told = answer.read((data) => AuctionModel.fromJson(data));
    if (told) this.#take(told);
    else if (answer.isUnknown) this.after(RETRY, () => void this.getAuctionInfo());
    else toastFailure(answer);
    void this.room.newRequestJoinLiveUsersController.getRequestUsers();
  });

  #take(told: AuctionModel) {
    const { lot, role = new Role() } = told;
    const isFirst = !this.isLoaded;
    this.auctionModel = told;
    this.isLoaded = true;
    this.infoController.setting = false;
    this.infoController.auctioneer = role.auctioneer;
    this.infoController.updateInfo(lot?.goods, lot?.expire, lot?.goodsName, lot?.gift);
    this.infoController.updateGear(lot?.gear);
    this.rankController.updateBidder(role.bidder);
    this.vipController.updateVip(role);
    this.guestController.host = role.host;
    this.guestController.creator = role.owner ?? this.guestController.creator;
    this.guestController.update();
    for (const news of this.#news) this.#apply(news);
    this.#know();
    this.room.auctionMic?.handleUserNeedChangeStream();
    if (isFirst) this.room.auctionShows?.onRoomNoticeBtnTap(true);
  }

  /** The seat is empty. */
  empty(seat: AuctionRole) {
    const { infoController: info, guestController: guests, vipController: vips } = this;
    if (seat === 'auctioneer') return info.updateAuctioneer();
    if (seat !== 'host') return vips.updateVip({ ...vips.seats, [seat]: undefined });
    guests.host = undefined;
    guests.update();
    info.update(); // its buttons were his
  }

  handleUpdateAuction(message: Json) {
    const type: Change = int(0).read(message.type ?? 0);
    Logger.info(`auction handleUpdateAuction ${Change[type]}`);
    const isTold = type !== Change.setting && message.data != null;
    const data = type === Change.bids ? rankIn(message.data) : message.data;
    const news = { type, message, told: isTold ? AuctionModel.fromJson(data) : undefined };
    if (this.getAuctionInfo.isUnderWay()) this.#news.push(news);
    this.#apply(news);
    this.#know();
    this.#follow(news);
    if (PEOPLE_CHANGE.includes(type)) this.room.auctionMic?.handleUserNeedChangeStream();
  }

  /** What holds now. */
  #apply({ type, told, message }: News) {
    const { auctionModel: model, infoController: info, guestController: guests } = this;
    if (type === Change.setting && !info.goods) {
      info.setting = int(0).read(message.setting ?? 0) === 1;
      info.update();
    }
    if (type === Change.auctioneer) {
      info.setting = false; // whoever was at it may have lost his connection
      info.updateAuctioneer(told?.role?.auctioneer);
    }
    if (!told) return;
    const { lot, role, lock, notice, noticeTitle, recordId } = told;
    if (type === Change.wish) {
      info.updateInfo(lot?.goods, lot?.expire, lot?.goodsName, lot?.gift);
      info.updateGear(lot?.gear);
      if (recordId) model.recordId = recordId;
    }
    if (type === Change.bids) {
      const hadLeader = !!this.rankController.bidders[0];
      this.rankController.updateBidder(role?.bidder ?? []);
      if (hadLeader !== !!this.rankController.bidders[0]) info.update(); // a wish can be sold now, or not any more
    }
    if (type === Change.host) guests.host = role?.host;
    if (type === Change.vips) this.vipController.updateVip(role);
    if (type === Change.notice) Object.assign(model, { notice, noticeTitle });
    if (type === Change.hosts && role) {
      model.role ??= new Role();
      model.role.hostList = role.hostList;
    }
    if (type === Change.lock && lock) model.lock = lock;
    if ([Change.host, Change.hosts, Change.lock].includes(type)) guests.update();
    if (type === Change.host) info.update(); // he has its buttons now
  }

  /** What happens because of it, once. */
  #follow({ type, told, message }: News) {
    if (type === Change.all || type === Change.wish) void this.getAuctionInfo();
    if (type === Change.wish && this.infoController.goods) this.room.auctionShows?.show({ kind: 'countDown' });
    if (type === Change.notice && told) this.room.auctionShows?.onRoomNoticeBtnTap(true);
    if (type === Change.bids) this.#light(message);
    if (type === Change.result) this.handleShowResult(int(0).read(message.auction_result ?? Result.passedIn), told);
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

  #light({ data }: Json) {
    const { bidder } = isMap(data) && isMap(data.role) ? data.role : {};
    if (!Array.isArray(bidder)) return;
    for (const { id, light_level: level } of bidder.filter(isMap)) {
      const path = this.lights.lightSvgas[Number(level) - 1];
      if (path)
        this.after(LIGHT, () => emiter.emit('auction_show_light_svga', { id: Number(id), path, level: Number(level) }));
    }
  }

  // What is known of people.

  get #parts() {
    return [this.infoController, this.rankController, this.vipController, this.guestController];
  }

  /** He has come to the mic, or is away. */
  updateStreamStatus(uid: number | undefined) {
    for (const part of this.#parts) if (uid && part.people.some((user) => user?.id === uid)) part.update();
  }

  /** The server's lists may tell less of people than is known of them. */
  #know() {
    for (const user of [...this.#parts.flatMap(({ people }) => people), ...(this.auctionModel.role?.hostList ?? [])]) {
      if (!user?.id) continue;
      if (this.#known.has(user.id)) dumpUser(this.#known.get(user.id), user);
      else void this.#meet(user.id);
    }
  }

  async #meet(uid: number) {
    this.#known.set(uid, undefined);
    const user = await UserCacheManager.instance.loadUserInfo(uid).catch(() => undefined);
    if (user) this.handleUserInfoUpdate(user);
    else this.#known.delete(uid);
  }

  /** Somebody's profile is another by now. His bid stays as it is. */
  handleUserInfoUpdate(user: UserInfo) {
    if (!user.id) return;
    this.#known.set(user.id, user);
    for (const part of this.#parts) {
      const held = part.people.filter((other) => other?.id === user.id);
      for (const other of held) if (other !== user) dumpUser(user, other);
      if (held.length) part.update();
    }
  }
}
