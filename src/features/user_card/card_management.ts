import { AnchorManageDialog } from '#/components/dialog/anchor_manage_dialog';
import { Act } from '#/control/act';
import { untilTold } from '#/control/until_told';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { block, isNobleKing, unblock } from '#/features/room/moderation/block';
import type { RoomController } from '#/features/room/room_controller';
import type { RoomHarassmentUserInfo } from '#/model/room_session';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Management, type ManagementChoice } from './management';

/** What whoever keeps order in a room can do about the one who is shown: silence him, throw him out, keep him away. */
export class CardManagement extends Management {
  isForbidden = false;
  isKickedOut = false;
  isInBlackList = false;

  readonly forbid = this.#act((room) => this.#changeForbidden(room));
  readonly kickOut = this.#act((room) => this.#changeKickedOut(room));
  readonly block = this.#act((room) => this.#changeBlocked(room));

  get choices(): readonly ManagementChoice[] {
    const { card, isForbidden, isKickedOut, isInBlackList } = this;
    if (!card.isRoomManager || card.roomInfo?.kind.isCall) return [];
    const choices = [
      { title: isForbidden ? '解除禁言' : '禁言', isUndo: isForbidden, act: this.forbid },
      { title: isKickedOut ? '解除踢出' : '踢出房间', isUndo: isKickedOut, act: this.kickOut },
    ];
    const blocking = { title: isInBlackList ? '解除拉黑' : '拉黑', isUndo: isInBlackList, act: this.block };
    return card.roomInfo?.kind.isKaraoke ? choices : [...choices, blocking];
  }

  /** Each closes the menu first, and comes to nothing where the room has been left. */
  #act(change: (room: RoomController) => Promise<unknown>) {
    return this.own(
      new Act(async () => {
        this.toggle(false);
        const { roomController } = this.card;
        if (roomController) await change(roomController);
        this.update();
      }),
    );
  }

  override async onInit() {
    const { isRoomManager, roomController, userInfo: user } = this.card;
    if (!isRoomManager || !roomController) return;
    const { harassmentController: order } = roomController;
    await order.doQueryUserHarassmentState(user);
    this.isForbidden = isRunning(await order.queryUserBanState(user));
    this.isKickedOut = isRunning(await order.queryUserKickOutState(user));
    this.update();
    const isBlack = await untilTold(this, () => UserBlackListCacheManager.instance.queryUserBlack(user.id));
    if (isBlack === undefined) return;
    this.isInBlackList = isBlack;
    this.update();
  }

  get #isNobleKing(): boolean {
    return isNobleKing(this.card.userInfo);
  }

  async #changeForbidden({ moderation }: RoomController) {
    const { userInfo: user } = this.card;
    if (this.isForbidden) {
      if (await moderation.unForbidUser(user)) this.isForbidden = false;
      return;
    }
    if (this.#isNobleKing) return showToastWidget('无法禁言国王贵族');
    const minutes = await AnchorManageDialog.showForbidDialog();
    if (minutes && (await moderation.forbidUser(user, minutes))) this.isForbidden = true;
  }

  async #changeKickedOut({ moderation, harassmentController: order }: RoomController) {
    const { userInfo: user, route } = this.card;
    if (this.isKickedOut) {
      const record = await order.queryUserKickOutState(user);
      if (!record || (await order.removeUserFromKickOutList(record)).errorCode !== 0) return;
      showToastWidget(`已解除对${record.nick}的踢出操作`);
      this.isKickedOut = false;
      return;
    }
    if (this.#isNobleKing) return showToastWidget('无法踢出国王贵族');
    const hours = await AnchorManageDialog.showKickDialog();
    if (!hours || !(await moderation.kickUserOut(user, hours))) return;
    this.isKickedOut = true;
    route.close();
  }

  async #changeBlocked({ harassmentController: order }: RoomController) {
    const { userInfo: user } = this.card;
    if (await (this.isInBlackList ? unblock : block)(order, user)) this.isInBlackList = !this.isInBlackList;
  }
}

const isRunning = (term: RoomHarassmentUserInfo | undefined) => !!term?.remaining;
