import { roomAction } from '#/api/room_action';
import { change, learn } from '#/base/learn';
import { CoverChange, IN_REVIEW } from '#/features/room_card/cover_change';
import { Dadavav } from '#/model/dadavav';

/** The picture of the wish hall that the user is about to open. */
export class RoomCover extends CoverChange {
  protected readonly roomType = 'ROOMPLAY';
  /** The latest one, and the one that stands until it is approved. */
  roomPic = '';
  originRoomPic = '';
  auditState = 0;

  get isInReview(): boolean {
    return this.auditState === IN_REVIEW;
  }

  get picture(): string | undefined {
    return (this.isInReview && this.originRoomPic) || this.roomPic || Dadavav.instance.currentLogonUser?.portrait;
  }

  /** False where the server doesn't tell. */
  async load(): Promise<boolean> {
    const { errorCode } = await learn(this, roomAction.doGetRoomPic(), (answer) => {
      answer.read(({ room_pic = '', origin_room_pic = '', audit_state = 0 }) => {
        this.roomPic = String(room_pic);
        this.originRoomPic = String(origin_room_pic);
        this.auditState = Number(audit_state);
      });
    });
    this.update();
    return errorCode === 0;
  }

  protected onSent(url: string) {
    change(this, () => {
      this.roomPic = url;
      this.auditState = IN_REVIEW;
    });
  }
}
