import { bool, every, initially, int, listOf, nested, record, text } from '#/base/record';
import { ActivityModel } from './activity_resource';
import { MessageConfigModel } from './message_config';

/** What the server sets for the current user. One made in code stands in where it can't be asked. */
export class UserConfigModel extends record({
  /** 1 hides earnings, and on iPhones private rooms and activities too. */
  hideflag: int(0),
  showWeekBanner: bool(true),
  supervisorUidList: every(int(0), []),
  activityList: listOf(() => ActivityModel),
  jgLoginEnable: int(1),
  /** The chat room of messages to all users; empty for none. */
  systemMessageRoomId: text(''),
  msgconfig: { ...nested(() => MessageConfigModel), made: () => new MessageConfigModel(), missing: () => undefined },
  maleThumb: initially(undefined, int(0)),
  femaleThumb: initially(undefined, int(0)),
}) {}
