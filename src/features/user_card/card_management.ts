import { toastFailure } from '#/api/request';
import { AnchorManageDialog } from '#/components/dialog/anchor_manage_dialog';
import { Act } from '#/control/act';
import { Blocking } from '#/control/user/blocking';
import { block, isNobleKing, unblock } from '#/features/room/moderation/block';
import type { RoomController } from '#/features/room/room_controller';
import type { RoomHarassmentUserInfo } from '#/model/room_session';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Management, type ManagementChoice } from './management';

/** In rooms: mutes the shown user, kicks the user out, or blocks the user. */
export class CardManagement extends Management {
  #blocking?: Blocking;
  readonly forbid = this.#act((room) => this.#changeForbidden(room));
  readonly kickOut = this.#act((room) => this.#changeKickedOut(room));
  readonly block = this.#act((room) => this.#changeBlocked(room));

  get isForbidden() {
    return isRunning(this.#harassment?.banUserCache.get(this.card.userInfo.id));
  }
  get isKickedOut() {
    return isRunning(this.#harassment?.kickOutUserCache.get(this.card.userInfo.id));
  }
  get isInBlackList() {
    return !!this.#blocking?.isBlack;
  }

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

  /** Each closes the menu first. */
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
    const { isRoomManager, userInfo: user } = this.card;
    if (!isRoomManager) return;
    this.#blocking = this.own(new Blocking(user.id));
    this.atClose(this.#blocking.subscribe(() => this.update()));
    await this.#harassment?.doQueryUserHarassmentState(user);
    this.update();
  }

  get #harassment() {
    return this.card.roomController?.harassmentController;
  }

  get #isNobleKing(): boolean {
    return isNobleKing(this.card.userInfo);
  }

  async #changeForbidden({ moderation }: RoomController) {
    const { userInfo: user } = this.card;
    if (this.isForbidden) return moderation.unForbidUser(user);
    if (this.#isNobleKing) return showToastWidget('无法禁言国王贵族');
    const minutes = await AnchorManageDialog.showForbidDialog();
    if (minutes) await moderation.forbidUser(user, minutes);
  }

  async #changeKickedOut({ moderation, harassmentController: harassment }: RoomController) {
    const { userInfo: user, route } = this.card;
    if (this.isKickedOut) {
      const answer = await harassment.removeUserFromKickOutList(user);
      if (answer.errorCode !== 0) return toastFailure(answer);
      return showToastWidget(`已解除对${user.nick}的踢出操作`);
    }
    if (this.#isNobleKing) return showToastWidget('无法踢出国王贵族');
    const hours = await AnchorManageDialog.showKickDialog();
    if (hours && (await moderation.kickUserOut(user, hours))) route.close();
  }

  #changeBlocked({ harassmentController: harassment }: RoomController) {
    return (this.isInBlackList ? unblock : block)(harassment, this.card.userInfo);
  }
}

const isRunning = (term: RoomHarassmentUserInfo | undefined) => !!term?.remaining;
