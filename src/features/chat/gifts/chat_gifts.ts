import { UserCacheManager } from '#/control/user/user_cache_manager';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { UserInfo } from '#/model/user';
import { ChatFeature } from '../chat_feature';
import { ChatGiftPanel } from './chat_gift_panel';

/** The gift panel of a chat. In a group its gifts go to the owner, unless the user chooses a member. */
export class ChatGifts extends ChatFeature {
  readonly panel = this.own(new ChatGiftPanel(this.#defaultReceiver, this.chat.about.group));

  get #defaultReceiver(): UserInfo | undefined {
    const { user, group } = this.chat.about;
    return group?.owner ? UserInfo.fromUserBase(group.owner) : user;
  }

  override async onOpened() {
    const { group } = this.chat.about;
    if (!this.chat.isOfficial) void this.panel.wall.loadOffer();
    if (!group?.owner?.uid) return;
    const options = { forceUpdate: true, source: 'text_composer' };
    const owner = await this.whileOpen(UserCacheManager.instance.loadUserInfo(group.owner.uid, options));
    if (!owner) return;
    this.panel.defaultReceiver = owner;
    this.panel.update();
  }

  /** `to`: a member of the group, to whom the user wants to give something. */
  open({ to, tab = Tab.normal }: { to?: UserInfo; tab?: Tab } = {}) {
    this.panel.open(tab, this.chat.about.group && to);
    this.chat.composer.setShowBottomFunctionWrap('gift');
  }
}
