import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import type { KickOff, OffLive } from '#/features/room/parts/mic';
import { RoomFeature } from '#/features/room/room_feature';
import { leaveRoomPages, openLastPage } from '#/features/room/room_pages';

declare module '#/base/events' {
  interface AppEvents {
    /** The hall reloads its rooms. */
    'live_dating.refresh_data': undefined;
  }
}

/** The paid time is over. */
const TIME_UP = 817;

/** In a private room, leaving the mic means leaving the room. */
export class RoomPrivateGuest extends RoomFeature {
  override async insteadOfOffLive(why: OffLive) {
    if (!this.room.isRegistered) return;
    const { roomId = '', liveId = '' } = this.roomInfo;
    const own = this.room.mic.ownSeat;
    const args = { room_info: this.roomInfo, live_room_user: own, ...this.room.evaluation.evaluationArgs };
    if (own && !why.skipUploadEvent) this.room.mic.trackOffLive(this.room.publishing.getSelfJoinLiveDuration(), why);
    if (own) void roomAction.doEndLink(roomId, liveId, own.streamId);
    await this.room.leaveSoon();

    if (own && !why.kickOffLiveByAdmin) this.room.mic.explain(why);
    if (!own) leaveRoomPages();
    else if (!why.kickOffLiveByAdmin) await openLastPage('/private_audience_quit', args);
    else if (why.kickOffReasonCode === TIME_UP)
      await openLastPage('/private_join_live_timeup', { room_info: this.roomInfo });
    else await openLastPage('/private_audience_quit', { ...args, ...kickOffArgs({ ...why, kickOffTitle: '下麦' }) });
    emiter.emit('live_dating.refresh_data');
  }
}

/** Tells the page after the room that the server has ended the user's turn, and why. */
export const kickOffArgs = ({ kickOffTitle, kickOffReasonMsg = '', kickOffAlertStyle = 0 }: KickOff) => ({
  kick_off_by_sys_ctrl: true,
  kick_off_title: kickOffTitle || '下麦',
  kick_off_msg: kickOffReasonMsg,
  kick_off_alert_style: kickOffAlertStyle,
});
