import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { askedBy } from '#/utils/dialog_util';

/** The state of a round. */
const SOLD = 1;

/** The broadcast in which the user has last said that he only bids, also when he comes back to it. */
let onlyBidsIn = '';

/** Whoever bids doesn't ask to be heard by the whole room: he is asked. His no holds until he opens his microphone himself. */
export class MicOffer extends RoomFeature {
  #isUnderWay = false;
  /** For which bid he is asked. */
  #askedFor = '';
  #close = () => {};

  /** For what he bids now; empty once others have bid more, or the wish is sold. */
  get #bid(): string {
    const { auction } = this.room;
    const isBidder = auction?.partOf(Dadavav.instance.currentLogonUser?.id) === 'bidder';
    return isBidder && auction.getAuctionState() !== SOLD ? auction.onOffer : '';
  }

  get #place(): string {
    return `${Dadavav.instance.currentLogonUser?.id} ${this.roomInfo.liveId}`;
  }

  make() {
    if (this.#isUnderWay || !this.#bid || onlyBidsIn === this.#place) return;
    this.#isUnderWay = true;
    this.room.attention.whenFree(async () => {
      if (this.#bid && !this.room.onLiveUsersController.getSelfOnLiveUser()) await this.#ask();
      this.#isUnderWay = false;
    });
  }

  async #ask() {
    const question = {
      title: '你的出价进入前三名，要上麦吗？',
      content: '上麦后房间里的人都能听到你。点自己的头像可随时开麦',
      confirmText: '上麦',
      cancelText: '只出价',
    };
    const ask = () => showConfirmDialog(question);
    const bid = this.#bid;
    this.#askedFor = bid;
    const isWilling = await askedBy(this, ask, (close) => {
      this.#close = close;
    });
    if (this.closed || bid !== this.#bid) return; // it is over
    if (isWilling) await this.room.auctionMic?.startSelfPublish();
    else onlyBidsIn = this.#place;
  }

  closeIfOver() {
    if (this.#askedFor !== this.#bid) this.#close();
  }

  forgetRefusal() {
    onlyBidsIn = '';
  }
}
