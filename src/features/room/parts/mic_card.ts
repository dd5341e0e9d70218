import { toastNoAnswer } from '#/api/request';
import { LinkCardType } from '#/api/room/cards';
import { roomAction } from '#/api/room_action';
import { learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { action, click, visit } from '#/control/track/event';
import { untilTold } from '#/control/until_told';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { payAdapter, whenCredited } from '#/features/wallet/pay_adapter';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { hostPlatform } from '#/platform/host';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { getPriceTerm } from '../mic/join_live_texts';
import { RoomFeature } from '../room_feature';
import { roomViews } from '../shown_later';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has another card for the mic, or one less. */
    refresh_link_card: undefined;
  }
}

const trackReceivedCard = visit('livecard_receive_show');
const trackUse = click('livecard_receive_use');
const trackOffer = visit('livecard_enter_show');
const trackAgree = click('livecard_enter_agree');
const trackReceived = action('livecard_receive_successful', () => ({ enter: 'enter' }));

/** Diamonds that are enough for the mic without a card. */
const ENOUGH = 20;

/** Cards that pay for the mic. A man who has never paid for anything is offered one for next to nothing. */
export class RoomMicCard extends RoomFeature {
  override onInit() {
    this.listen('refresh_link_card', () => this.kind.hasMatchmaker && this.count()); // also before the room is entered
    this.listen('live_card_pay_callback', () => whenCredited(this, () => this.#receive()));
  }

  /** Whether the user is offered a card. Nothing if the server doesn't tell the balance. */
  async needShowFirstCharge(): Promise<boolean | undefined> {
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (!isMan || hostPlatform() === 'ios') return false;
    if (this.roomInfo.roomType !== 'LIVE' || this.roomInfo.linkCard) return false;
    const [hasPaid, balance] = await Promise.all([userCharge.getIsPaid(), payAdapter.getMyBalance()]);
    return !hasPaid && balance && balance.diamond.num < ENOUGH;
  }

  /** The user has come by an invitation to the mic: a user who can't pay for it is offered the card first. */
  async acceptInvitation() {
    const needsCard = DorvZTConfigManager.instance.canBuyLiveCard && (await this.needShowFirstCharge());
    if (!this.room.isRegistered) return;
    if (!needsCard) return this.#askForMic();
    this.showRewardBox(false);
  }

  /** The invitation told no price. If there is one, the card that tells it comes first. */
  #askForMic() {
    const { applying, invitations } = this.room;
    const { creator } = this.roomInfo;
    if (creator && getPriceTerm(this.room)) invitations.showInviteJoinLiveAlertDialog(creator, false);
    else void applying.requestJoinLive({ beInvitedByHost: true });
  }

  /** Offers a card for the mic, or the use of one that the user has just got. */
  showRewardBox(hasCard: boolean) {
    const { applying, invitations } = this.room;
    const useCard = () => {
      trackUse();
      if (this.room.isRegistered && this.room.role === 'audience')
        void applying.requestJoinLive({
          beInvitedByHost: true,
          manual: true,
          responseToAutoInvite: invitations.isAutomaticInvite,
        });
    };
    const buy = () => {
      trackAgree();
      void this.buyLinkCard();
    };
    void roomViews.showReward({
      title: '恭喜您获得',
      rewardImage: 'images/link_card_reward.png',
      rewardName: '上麦卡x1',
      rewardDesc: '可免费上麦相亲一次',
      btnText: hasCard ? '立即使用' : '0.1元领取',
      badgeImage: 'images/link_card_price.png',
      showBadge: !hasCard,
      onConfirm: hasCard ? useCard : buy,
    });
    if (hasCard) trackReceivedCard();
    else trackOffer();
  }

  /** Ends when WeChat has the order. */
  buyLinkCard() {
    return ShowProgressHud.during(buying.run(this));
  }

  /** Finds out how many the user has. */
  async count(): Promise<number> {
    const coming = untilTold(this, () => roomAction.doGetLinkCardCount(LinkCardType.live));
    await learn(this.room.record, coming, (held) => {
      if (held !== undefined) this.roomInfo.linkCard = held;
    });
    this.room.update();
    return this.roomInfo.linkCard ?? 0;
  }

  async #receive() {
    void userCharge.judgeUserFirstCharge();
    const { linkCard: before = 0 } = this.roomInfo;
    if ((await this.count()) <= before || !this.room.isRegistered) return;
    trackReceived();
    this.showRewardBox(true);
  }
}

/** Checks again whether the card is offered: the user may have paid for something since. */
const buying = new Act(async (cards: RoomMicCard) => {
  const isOffered = await cards.needShowFirstCharge();
  if (isOffered) await AndroidPayManager.buyLinkCard();
  else if (isOffered === undefined) toastNoAnswer();
  else Logger.info('buy link card already!');
});
