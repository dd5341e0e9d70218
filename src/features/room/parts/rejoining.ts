import type { ConfirmJoinLiveResponse } from '#/api/room/mic';
import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { untilAnswered } from '#/control/until_told';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showMatchmakersKeptOff } from '../matchmakers_kept_off';
import { MicRefusal, PHONE_FIRST, REAL_NAME_FIRST } from '../mic/mic_refusals';
import { RoomFeature } from '../room_feature';
import { isNewbieNow } from './mic';

/** When a host publishes anew, the server has forgotten the guests: each guest's app asks for the seat again. */
export class RoomRejoining extends RoomFeature {
  /** The guest's camera and preview stay on. */
  async joinLiveAgain() {
    const own = this.room.onLiveUsersController.getSelfOnLiveUser();
    if (!own) return;
    const isWanted = this.room.publishing.untilOffLive();
    this.room.mic.trackOffLive(this.room.publishing.getSelfJoinLiveDuration());
    const others = this.room.getOnLiveGuestCount() < 2 ? '正在尝试恢复连接中…' : '其他嘉宾正在恢复连接中…';
    showToastWidget(`${this.roomInfo.hostTitle}已重新连接，${others}`, { duration: 5000 });

    if (await this.#replaceLink(own, isWanted)) return;
    if (isWanted()) await this.room.mic.handleGuestOffLive({ skipUploadEvent: true });
  }

  async #replaceLink(own: LiveRoomOnLiveUser, isWanted: () => boolean): Promise<boolean> {
    const { roomId = '', liveId = '' } = this.roomInfo;
    await roomAction.doEndLink(roomId, liveId, own.streamId);
    if (!isWanted()) return false;
    this.room.streamAgent.publishing.stopSelfPublish({ skipStopPreview: true });
    const link = await this.#linkAgain(own.streamId, isWanted);
    if (link && (await this.#publishOn(link, own, isWanted))) return true;
    Logger.warning('guest request join live failed');
    if (link) void roomAction.doEndLink(roomId, liveId, link.streamId);
    return false;
  }

  /** Repeats requests without an answer: the guest may have paid for the seat. */
  async #linkAgain(republishStreamId: string, isWanted: () => boolean): Promise<ConfirmJoinLiveResponse | undefined> {
    const { roomId = '', liveId = '' } = this.roomInfo;
    const again = { republish: true, republishStreamId };
    const request = () => roomAction.doRequestJoinLive(roomId, liveId, false, again);
    const asked = await untilAnswered(this, request, isWanted);
    if (!asked || asked.isUnknown) return;
    if (asked.errorCode !== 0) return explainRefusal(asked.errorCode, asked.errorMsg);
    const link = await untilAnswered(this, () => roomAction.doConfirmJoinLive(roomId, liveId, again), isWanted);
    return link?.errorCode === 0 && link.streamId ? link : undefined;
  }

  async #publishOn(link: ConfirmJoinLiveResponse, own: LiveRoomOnLiveUser, isWanted: () => boolean) {
    const { streamId, position: livePosition = 0, useFreeTicket, linkMoney = 0, linkCard = 0, linkFree } = link;
    this.room.record.handleRoomInfoChanged({ linkMoney, linkCard, linkFree });
    const ticket = { useFreeTicket, freeTicketEndTime: link.endTime, isNewbie: await isNewbieNow() };
    const { withVideo, muted } = this.room.recovery.asBefore(own);
    const how = { ...ticket, withVideo, muted, republish: true, republishWhenHostRepublish: true };
    const user = await this.room.publishing.publish({ streamId, livePosition, ...how }, isWanted);
    if (!user) return false;
    this.room.stage.handleJoinLiveRoomMsgReceived(user);
    this.room.update();
    return true;
  }
}

const WORDS: Record<number, string> = {
  [MicRefusal.noRealName]: REAL_NAME_FIRST,
  [MicRefusal.noPhone]: PHONE_FIRST,
};

/** Tells the user why the server refuses the seat. */
function explainRefusal(code: number, message: string): undefined {
  Logger.warning(`request join live failed with error code: ${code}, error msg: ${message}`);
  if (code === MicRefusal.isMatchmaker) void showMatchmakersKeptOff();
  else showToastWidget(WORDS[code] ?? message, { duration: 3000 });
}
