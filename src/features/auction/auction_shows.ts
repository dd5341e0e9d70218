import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { trackNotice } from '#/control/track/track_auction';
import { prompt } from '#/features/room/prompt';
import type { Reactions } from '#/features/room/reactions';
import type { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import { getFirstAuctionRoomNotice } from '#/utils/prefs/other_rooms';
import { AuctionFeature } from './auction_feature';
import { BidderLights } from './bidder_lights';
import { openNotice } from './notice_box';

/** What everybody sees as a round begins or ends. */
export interface RoundShow {
  kind: 'countDown' | 'sold' | 'passedIn';
  auctioneer?: UserInfo;
  /** The best bidder, and for what. */
  winner?: UserInfo;
  wish?: string;
  gift?: GiftModel;
}

interface Reward {
  user: UserInfo;
  name: string;
  icon: string;
}

/** Milliseconds for which a reward is shown, and until the next one follows. */
const [REWARD, PAUSE] = [5000, 1000];
/** Milliseconds for which a notice stays that has opened by itself. */
const NOTICE = 6000;

/** Short animations over the page of a wish auction, and its notice. */
export class AuctionShows extends AuctionFeature {
  override readonly reactions: Reactions = {
    [Kind.auctionReward]: (_message, { user, reward_name: name, reward_icon: icon }) => {
      if (name && icon)
        this.handleShowAuctionReward({ user: UserInfo.fromJson(user), name: String(name), icon: String(icon) });
    },
  };

  round?: RoundShow;
  reward?: Reward;
  /** The reward being shown, and those that follow. */
  readonly #rewards: Reward[] = [];
  readonly lights = this.own(new BidderLights());

  /** Takes the place of what is shown. Without `round`, nothing is. */
  show(round?: RoundShow) {
    this.round = round;
    this.update();
  }

  handleShowAuctionReward(reward: Reward) {
    if (this.#rewards.push(reward) === 1) this.#showReward();
  }

  #showReward() {
    [this.reward] = this.#rewards;
    this.update();
    if (!this.reward) return;
    this.after(REWARD, () => {
      this.reward = undefined;
      this.update();
    });
    this.after(REWARD + PAUSE, () => {
      this.#rewards.shift();
      this.#showReward();
    });
  }

  /** `isAuto`: it opens by itself, unless the user has had enough of it today. */
  onRoomNoticeBtnTap(isAuto: boolean) {
    if (!isAuto) this.#openNotice();
    else if (this.auction.auctionModel.notice && !getFirstAuctionRoomNotice())
      prompt(() => {
        const close = this.#openNotice();
        this.after(NOTICE, close);
      }, this);
  }

  /** Gives what closes it. */
  #openNotice(): () => void {
    const { notice, noticeTitle: title } = this.auction.auctionModel;
    trackNotice();
    const { answer, close } = openNotice({ title, notice });
    void answer.then(this.atClose(close));
    return close;
  }
}
