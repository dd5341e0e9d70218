import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { trackNotice } from '#/control/track/track_auction';
import { prompt } from '#/features/room/prompt';
import type { Reactions } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import type { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import { getFirstAuctionRoomNotice } from '#/utils/prefs/other_rooms';
import { BidderLights } from './bidder_lights';
import { openNotice } from './notice_box';

/** What a round shows to everybody as it begins and ends. */
export interface RoundShow {
  kind: 'countDown' | 'sold' | 'passedIn';
  auctioneer?: UserInfo;
  /** Who has bid most, and for what. */
  winner?: UserInfo;
  wish?: string;
  gift?: GiftModel;
}

interface Reward {
  user: UserInfo;
  name: string;
  icon: string;
}

/** In milliseconds: so long a reward is seen, and then nothing until the next. */
const REWARD = 5000;
const PAUSE = 1000;
/** So long a notice stays that nobody has asked for. */
const NOTICE = 6000;

/** Short animations over the room of a wish auction. They are shown only on its page. */
export class AuctionShows extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.auctionReward]: (_message, { user, reward_name: name, reward_icon: icon }) => {
      if (name && icon)
        this.handleShowAuctionReward({ user: UserInfo.fromJson(user), name: String(name), icon: String(icon) });
    },
  };

  round?: RoundShow;
  /** Counts them, so that each animation starts anew. */
  count = 0;
  reward?: Reward;
  readonly lights = this.own(new BidderLights());

  readonly #waiting: Reward[] = [];
  #isBusy = false;
  #dropNotice = () => {};

  /** Something is seen over the room. */
  get isPlaying(): boolean {
    return !!this.round || !!this.reward;
  }

  /** A new one replaces the last: after the end of a round no countdown is needed. */
  show(round: RoundShow) {
    this.round = round;
    this.count++;
    this.update();
  }

  /** It has been seen. */
  seen(round: RoundShow) {
    if (this.round !== round) return;
    this.round = undefined;
    this.update();
    if (!this.#isBusy) this.#next();
  }

  /** One after the other, and after what it is for. */
  handleShowAuctionReward(reward: Reward) {
    this.#waiting.push(reward);
    if (!this.#isBusy) this.#next();
  }

  #next() {
    this.reward = this.round ? undefined : this.#waiting.shift();
    this.#isBusy = !!this.reward;
    if (!this.reward) return;
    this.update();
    this.after(REWARD, () => {
      this.reward = undefined;
      this.update();
      this.after(PAUSE, () => this.#next());
    });
  }

  /** `isAuto`: it comes by itself, unless the user has had enough of it today. */
  onRoomNoticeBtnTap(isAuto: boolean) {
    this.#dropNotice();
    if (!isAuto) this.#openNotice();
    else if (this.room.auction?.auctionModel.notice && !getFirstAuctionRoomNotice())
      this.#dropNotice = prompt(() => this.after(NOTICE, this.#openNotice()), this);
  }

  #openNotice(): () => void {
    const { notice = '', noticeTitle: title = '' } = this.room.auction?.auctionModel ?? {};
    trackNotice();
    const { answer, close } = openNotice({ title, notice });
    void answer.then(this.atClose(close));
    return close;
  }
}
