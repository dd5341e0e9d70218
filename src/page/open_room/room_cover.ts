import { roomAction } from '#/api/room_action';
import { CoverChange, IN_REVIEW } from '#/features/room_card/cover_change';
import { Dadavav } from '#/model/dadavav';

/** The picture of the user's wish hall. The server keeps it from one broadcast to the next. */
export class RoomCover extends CoverChange {
  protected readonly roomType = 'ROOMPLAY';
  /** The latest picture, and the one that others see until it is approved. */
  roomPic = '';
  originRoomPic = '';
  auditState = 0;

  get isInReview(): boolean {
    return this.auditState === IN_REVIEW;
  }

  get picture(): string | undefined {
    return (this.isInReview && this.originRoomPic) || this.roomPic || Dadavav.instance.currentLogonUser?.portrait;
  }

  async load() {
    const answer = await roomAction.doGetRoomPic();
    answer.read(({ room_pic = '', origin_room_pic = '', audit_state = 0 }) => {
      this.roomPic = String(room_pic);
      this.originRoomPic = String(origin_room_pic);
      this.auditState = Number(audit_state);
    });
    this.update();
  }

  protected onSent(url: string) {
    this.roomPic = url;
    this.auditState = IN_REVIEW;
  }
}
