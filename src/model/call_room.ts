import { Logger } from '#/base/logger';
import { at, field, given, int, nested, record, text } from '#/base/record';
import { RoomInfo } from './room';
import type { UserInfo } from './user';

/** What happens to a companion call, by the index that messages and requests carry. */
export enum CompanyActionOpType {
  None,
  CompanyActionCall,
  CompanyActionCancel,
  CompanyActionRefuse,
  CompanyActionAnswer,
  CompanyConversationStart,
  CompanyConversationTimeOut,
  CompanyConversationReceiverBusy,
}

/** An action of a newer app is logged, and nothing happens. */
const action = field<CompanyActionOpType>((value) => {
  const type = int(0).read(value);
  if (type in CompanyActionOpType) return type;
  Logger.info(`unknown companion action ${type}`);
  return CompanyActionOpType.None;
}, CompanyActionOpType.None);

export class LiveCompanyRoomActionModel extends record({
  actionType: action,
  streamId: text(''),
  roomInfo: nested(() => RoomInfo),
  companyRecordId: text(''),
  /** The other user. */
  caller: given<UserInfo | undefined>(),
}) {}

/** A gift given during a companion call. */
export class CompanyRoomGiftDataModel extends record(
  {
    id: int(0),
    giftName: at('name', text('')),
    icon: text(''),
    num: int(0),
    /** Of one, in diamonds. */
    price: int(0),
  },
  'id',
) {
  get value() {
    return this.num * this.price;
  }
}

/** The gifts that the user got or gave during the call, the most valuable first. */
export class CompanyRoomGiftRecordModel {
  constructor(readonly data: readonly CompanyRoomGiftDataModel[] = []) {}

  get total() {
    return this.data.reduce((sum, { value }) => sum + value, 0);
  }

  /** A new record, since a view may still show this one. */
  with(gift: CompanyRoomGiftDataModel) {
    const same = this.data.find(({ id }) => id === gift.id);
    const sum = new CompanyRoomGiftDataModel({ ...(same ?? gift), num: gift.num + (same?.num ?? 0) });
    const others = this.data.filter((other) => other !== same);
    return new CompanyRoomGiftRecordModel([...others, sum].sort((a, b) => b.value - a.value));
  }
}

/** A past companion call. All texts are as the server words them. */
export class CallHistoryModel extends record({
  uid: int(),
  nick: text(),
  portrait: text(),
  statusText: text(),
  duration: text(),
  money: text(),
  createTime: text(),
  status: int(1),
}) {}
