/*
 * Holds whether the menu of modes is open and carries out a switch: it asks the user, then the
 * server, and only then changes the mode and tells the room. A refusal at either point leaves both
 * the mode and the menu as they were.
 */
import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { askedBy } from '#/utils/dialog_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { notify } from './notices';

type Mode = 'chat' | 'ktv';

/** The menu in which managers switch the room between chat and KTV. */
export class SwitchIconController extends RoomFeature {
  isShowSwitchWrap = false;
  readonly switching = this.own(new Act((mode: Mode) => this.#askToSwitch(mode)));

  /**
   * An arrow function, so that a button can take it as its handler and `this` still holds. Only
   * opening is tracked.
   */
  readonly handleShowSwitchWrap = () => {
    if (this.isShowSwitchWrap) return this.handleCloseSwitchWrap();
    this.isShowSwitchWrap = true;
    this.update();
    TrackChatRoom.trackChatRoomDropDownBtnClick();
  };

  readonly handleCloseSwitchWrap = () => {
    this.isShowSwitchWrap = false;
    this.update();
  };

  handleSwitchChatRoomType(mode: Mode) {
    // Tested before the act starts, so the mode in force brings a toast and no dialog.
    if (mode === this.room.chatRoom?.gameType) return showToastWidget('你已在当前模式了');
    return this.switching.run(mode);
  }

  async #askToSwitch(mode: Mode) {
    const isChat = mode === 'chat';
    const title = `确定要切换${isChat ? '闲聊室' : 'KTV室'}么`;
    const content = isChat ? '切换聊天室将停止演唱，已点歌曲不会保存' : undefined;
    if (!(await askedBy(this, () => showConfirmDialog({ title, content })))) return;

    const { id = 0 } = Dadavav.instance.currentLogonUser ?? {};
    const switched = auctionAction.doSwitchGame(this.roomInfo.liveId ?? '', mode, id);
    const answer = await this.whileOpen(ShowProgressHud.during(switched));
    // Looked up only after the wait, as the room may have changed meanwhile. No answer ends the
    // switch without a toast.
    const { chatRoom } = this.room;
    if (!answer || !chatRoom) return;
    if (answer.errorCode !== 0) return toastFailure(answer);
    this.handleCloseSwitchWrap();
    // Has to precede the notice, whose text names the chat's current `gameType`.
    chatRoom.handleChangeRoomType(mode);
    void notify(chatRoom, 'mode');
    TrackChatRoom.trackChatRoomPatternSwitch();
  }
}
