/*
 * Ends a round as sold, passed in or finished, opens the sheet for the wish, and locks or unlocks
 * the host's seat. A dialog asks first; a yes sends one request, and success is reported only once
 * the server has answered with error code 0. The record id and the lock are read from the auction
 * when they are needed, because they can change while a dialog is open.
 */
import { type AuctionEnding, auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { trackFinished, trackPassedIn, trackSold } from '#/control/track/track_auction';
import { askedBy } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Change } from './auction_controller';
import { AuctionFeature } from './auction_feature';
import { askToFinish, askToLock, askToPassIn, askToSell } from './round_questions';
import { showWishSheet } from './wish_sheet';

const SAID: Record<AuctionEnding, string> = {
  success: 'auction click vol',
  default: 'auction click vol_error',
  next: 'auction click vol_finish',
};

/** What leads from one round of a wish auction to the next. The server's messages then tell everybody what came of it. */
export class AuctionRounds extends AuctionFeature {
  /**
   * All three endings share this one Act, with no key to tell them apart, so a round can't be sold
   * and passed in by two requests at once.
   */
  readonly ending = this.own(
    new Act((how: AuctionEnding) => {
      Logger.info(SAID[how]);
      return auctionAction.doEndGame(this.#round, this.roomInfo.liveId ?? '', how);
    }),
  );
  readonly locking = this.own(new Act((op: 'add' | 'del') => auctionAction.doLockRole(this.roomInfo.liveId ?? '', op)));

  get #round() {
    return this.auction.auctionModel.recordId;
  }

  // The wish, for the auctioneer.

  async handleSetAuctionInfo() {
    // One of the three is enough to count as a wish, and the sheet doesn't open over it.
    const { goods, gift, expire } = this.auction.infoController;
    if (goods || gift || expire) return;
    Logger.info('auction show set auction info dialog');
    // Not awaited, so the sheet opens without waiting for the others to be told. The 0 goes out
    // only after the sheet has closed.
    void this.sendUpdateSettingStatusMsg(1);
    await showWishSheet(this.room);
    void this.sendUpdateSettingStatusMsg(0);
  }

  /** Others see while the wish is being set. Gives whether they were told. */
  async sendUpdateSettingStatusMsg(setting: 0 | 1): Promise<boolean> {
    // The user's own page changes before the message is sent, so it doesn't depend on the result,
    // which speaks only of the others.
    this.auction.infoController.setting = setting === 1;
    this.auction.infoController.update();
    return !!(await this.room.sending.tellAll(Kind.changeAuctionInfo, { type: Change.setting, setting }));
  }

  // The end of a round, for the owner and the host.

  async showClickVolDialog() {
    const { infoController: wish, rankController: rank } = this.auction;
    if (!(await askedBy(this, () => askToSell(this.auction))) || !(await this.#end('success'))) return;
    // Places without a bidder are dropped: [A, undefined, B] becomes [A, B].
    const bidders = rank.bidders.flatMap((user) => user ?? []);
    trackSold(this.roomInfo, this.#round, wish, bidders);
  }

  /**
   * Backing out is tracked too, as '1', and then no request is sent. '0' means that the server has
   * passed the wish in; a request that fails is not tracked at all.
   */
  async showClickVolErrorDialog() {
    const isSure = await askedBy(this, askToPassIn);
    if (isSure && !(await this.#end('default'))) return;
    trackPassedIn(this.roomInfo, this.#round, this.auction.infoController, isSure ? '0' : '1');
  }

  async showClickFinishDialog() {
    if ((await askedBy(this, askToFinish)) && (await this.#end('next'))) trackFinished(this.roomInfo, this.#round);
  }

  /**
   * Without any answer, the round counts as not ended and no toast is shown. The callers track
   * only after true.
   */
  async #end(how: AuctionEnding): Promise<boolean> {
    const answer = await this.ending.run(how);
    if (answer && answer.errorCode !== 0) toastFailure(answer);
    return answer?.errorCode === 0;
  }

  // The host's seat, for the owner.

  async showLockHostDialog() {
    if (!(await askedBy(this, askToLock))) return;
    // Looked up after the question is answered. Only a 1 leads to unlocking; a missing lock counts
    // as open, so the seat gets locked.
    await this.handleOwnerLockHost(this.auction.auctionModel.lock?.host === 1 ? 'del' : 'add');
  }

  /** "add" locks it. */
  async handleOwnerLockHost(op: 'add' | 'del') {
    const answer = await this.locking.run(op);
    if (answer?.errorCode === 0) showToastWidget('操作成功');
    else if (answer) toastFailure(answer);
  }
}
