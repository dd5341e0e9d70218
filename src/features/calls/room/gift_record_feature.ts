import { Obs } from '#/base/observable';
import { isMap } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { Reactions } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { CompanyRoomGiftDataModel, CompanyRoomGiftRecordModel } from '#/model/call_room';

/** The numbers of the two in the server's messages. */
const [HOST, GUEST] = [1, 2];

/** What the two have given each other in this call. */
export class GiftRecordController extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.companyRoomGiftRecord]: (_message, extra) => this.handleGiftRecord(extra),
  };

  receivedRecord = new CompanyRoomGiftRecordModel();
  sentRecord = new CompanyRoomGiftRecordModel();
  readonly isShown = new Obs(false);

  /** For a call that begins again. */
  reset() {
    this.receivedRecord = new CompanyRoomGiftRecordModel();
    this.sentRecord = new CompanyRoomGiftRecordModel();
    this.update();
  }

  handleGiftRecord({ gift: told, sender, receiver }: Record<string, unknown>) {
    const isKnown = [sender, receiver].every((who) => who === HOST || who === GUEST);
    const gift = isKnown && isMap(told) && CompanyRoomGiftDataModel.fromJson(told);
    if (!gift) return;
    const me = this.room.role === 'host' ? HOST : GUEST;
    if (sender === me) this.sentRecord = this.sentRecord.with(gift);
    if (receiver === me) this.receivedRecord = this.receivedRecord.with(gift);
    this.update();
  }
}
