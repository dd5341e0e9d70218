import { int, record, text } from '#/base/record';

const presence = {
  uid: int(),
  roomId: text(),
  liveId: text(),
  state: int(),
  roomType: text(),
};

/** The room in which a user is live; `state` is 1 while it runs. */
export class LiveInfoModel extends record(presence) {}

/** The room that a user is in. */
export class InRoomInfo extends record(presence) {}
