import { maidianApi } from '#/api/maidian';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { here, nav } from '#/base/navigation';
import { settings } from '#/config/settings';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { eachFreeGift, IN_CLUBS } from '#/features/gifts/free_gift_controller';
import { GiftPanelState } from '#/features/gifts/wall/gift_panel_state';
import { GiftWall } from '#/features/gifts/wall/gift_wall';
import { checkMembership } from '#/features/gifts/wall/membership';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { noMoney } from '#/features/wallet/spend';
import { isMe } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { type ChatPresent, giveInChat, isDraw } from './give_in_chat';

declare module '#/base/events' {
  interface AppEvents {
    /** Loads the relation of open chats again: the user has given something. */
    get_relation_level: undefined;
  }
}

/** The server's number of the backpack in private chats, as `IN_CLUBS` in clubs. */
const IN_PRIVATE_CHATS = 4;

/** What can be given in a chat. */
class ChatGiftWall extends GiftWall {
  /** 3 in a club, 4 in a private chat. */
  constructor(readonly giftWallType: 3 | 4) {
    super(giftWallType === 3 ? IN_CLUBS : IN_PRIVATE_CHATS);
  }

  /** Called each time the panel opens. */
  refresh() {
    void this.loadNobleGifts();
    void this.pack.load();
    if (this.phase !== 'loaded') void this.loadOffer();
  }
}

/** The gift panel of a chat: a tap gives. In a group, one member at a time gets what is given. */
export class ChatGiftPanel extends GiftPanelState {
  readonly wall: ChatGiftWall;
  #selectedReceiver?: UserInfo;

  constructor(
    /** Who gets the gifts until the user chooses another. */
    public defaultReceiver?: UserInfo,
    readonly group?: Group,
  ) {
    super();
    this.wall = this.own(new ChatGiftWall(group ? 3 : 4));
  }

  /** Undefined for the owner of a group until a member is chosen: a tap would pay for a gift to oneself. */
  get receiver(): UserInfo | undefined {
    const { defaultReceiver: first } = this;
    return this.#selectedReceiver ?? (isMe(first?.id) ? undefined : first);
  }

  open(tab: Tab, to?: UserInfo) {
    this.startAt(tab);
    this.sendTo(to);
    this.#refresh();
  }

  #refresh() {
    this.wall.refresh();
    if (this.group?.gid) eachFreeGift(this.group.gid, (freeGift) => freeGift.getFreeGift());
  }

  /** Without `user`, the default receiver gets the gifts again. */
  sendTo(user?: UserInfo) {
    this.#selectedReceiver = user;
    this.update();
  }

  /** Lets the user choose a member of the group. */
  readonly chooseReceiver = async () => {
    if (!this.group) return;
    const member = await nav.push('/group_gift_user_select', { target_group: this.group });
    if (member instanceof UserInfo) this.sendTo(member);
  };

  override async tapGift(gift: GiftModel) {
    const { receiver: to, group, tab } = this;
    if (!to) return void this.chooseReceiver();
    if (!group && to.id === settings.officialAccount) return showToastWidget('请勿给系统官方账号赠送礼物');
    if (!checkMembership(gift, tab)) return;
    const present = { gift, to, group, tab };
    await (tab === Tab.bag ? this.#giveHeld(present) : this.#buy(present));
  }

  async #buy(present: ChatPresent) {
    const isHere = here();
    const answer = await giveInChat(present);
    if (answer.errorCode === noMoney.errorCode) void showChargeDialog({ isHere });
    else if (answer.errorCode !== 0) toastFailure(answer);
    else if (present.group && !isDraw(present)) maidianApi.upload('news_send_bar', 'basic', { type: 'gift' });
  }

  /** Gives one out of the backpack. */
  async #giveHeld(present: ChatPresent) {
    const { pack } = this.wall;
    const { gift, group } = present;
    if (pack.heldOf(gift) <= 0) return showToastWidget('该礼物数量为空');
    const answer = await giveInChat({ ...present, pack });
    const { errorCode, isUnknown } = answer;
    if (errorCode === 0) {
      const isFree = gift.id === DorvZTConfigManager.instance.cornerFreeGiftId;
      if (group?.gid && isFree) eachFreeGift(group.gid, (freeGift) => freeGift.sendFreeGift());
    } else if (errorCode === noMoney.errorCode) showToastWidget('该礼物数量不足');
    else if (isUnknown) toastNoAnswer();
    else if (!group) showToastWidget('送礼失败');
    else {
      toastFailure(answer);
      this.#refresh();
    }
  }
}
