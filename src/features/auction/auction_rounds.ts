import { type AuctionEnding, auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type Offer, trackFinished, trackPassedIn, trackSold } from '#/control/track/track_auction';
import { RoomFeature } from '#/features/room/room_feature';
import { askedBy } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Change } from './auction_controller';
import { askToFinish, askToLock, askToPassIn, askToSell } from './round_questions';
import { showWishSheet } from './wish_sheet';

const SAID: Record<AuctionEnding, string> = {
  success: 'auction click vol',
  default: 'auction click vol_error',
  next: 'auction click vol_finish',
};

/**
 * What leads from one round of a wish auction to the next: the wish is set, others bid for it, and it is sold, or not.
 * The server tells everybody what came of it, also whoever has asked for it.
 */
export class AuctionRounds extends RoomFeature {
  readonly ending = this.own(
    new Act((round: string, how: AuctionEnding) => {
      Logger.info(SAID[how]);
      return auctionAction.doEndGame(round, this.roomInfo.liveId ?? '', how);
    }),
  );
  readonly locking = this.own(new Act((op: 'add' | 'del') => auctionAction.doLockRole(this.roomInfo.liveId ?? '', op)));

  // The end of a round, for the owner and the host.

  async showClickVolDialog() {
    const { auction, roomInfo } = this.room;
    if (!auction) return;
    const { round, offer } = this.#now();
    if (!(await askedBy(this, () => askToSell(auction)))) return;
    const bidders = auction.rankController.bidders.flatMap((user) => user ?? []);
    if (await this.#end(round, 'success')) trackSold(roomInfo, round, offer, bidders);
  }

  async showClickVolErrorDialog() {
    const { round, offer } = this.#now();
    const isSure = await askedBy(this, askToPassIn);
    if (isSure && this.room.auction?.rankController.bidders[0]) return this.showClickVolDialog(); // somebody has paid by now
    if (!isSure || (await this.#end(round, 'default'))) trackPassedIn(this.roomInfo, round, offer, isSure ? '0' : '1');
  }

  async showClickFinishDialog() {
    const { round } = this.#now();
    if ((await askedBy(this, askToFinish)) && (await this.#end(round, 'next'))) trackFinished(this.roomInfo, round);
  }

  /** Whoever is asked about a round answers for that one. Its wish may be gone by then. */
  #now(): { round: string; offer: Offer } {
    const { auctionModel, infoController } = this.room.auction ?? {};
    const { auctioneer, goods, expire = 0, gift } = infoController ?? {};
    return { round: auctionModel?.recordId ?? '0', offer: { auctioneer, goods, expire, gift } };
  }

  async #end(round: string, how: AuctionEnding): Promise<boolean> {
    const answer = await this.ending.run(round, how);
    if (answer && answer.errorCode !== 0) toastFailure(answer);
    return answer?.errorCode === 0;
  }

  // The host's seat.

  async showLockHostDialog() {
    if (!(await askedBy(this, askToLock))) return;
    await this.handleOwnerLockHost(this.room.auction?.auctionModel.lock?.host === 1 ? 'del' : 'add');
  }

  /** "add" locks it. */
  async handleOwnerLockHost(op: 'add' | 'del') {
    const answer = await this.locking.run(op);
    if (answer?.errorCode === 0) showToastWidget('操作成功');
    else if (answer) toastFailure(answer);
  }

  // The wish.

  /** Whoever is on the wish seat says what he offers. The others see that he is about to. */
  async handleSetAuctionInfo() {
    const { goods, gift, expire } = this.room.auction?.infoController ?? {};
    if (goods || gift || expire) return;
    Logger.info('auction show set auction info dialog');
    void this.sendUpdateSettingStatusMsg(1);
    await showWishSheet(this.room);
    if (!this.closed) void this.sendUpdateSettingStatusMsg(0);
  }

  /** Gives whether the others have been told. */
  async sendUpdateSettingStatusMsg(setting: 0 | 1): Promise<boolean> {
    const { auction, sending } = this.room;
    if (auction) auction.infoController.setting = setting === 1;
    auction?.infoController.update();
    return !!(await sending.tellAll(Kind.changeAuctionInfo, { type: Change.setting, setting }));
  }
}
