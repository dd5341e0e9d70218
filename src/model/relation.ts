import { at, everyOf, field, int, record, text } from '#/base/record';
import { UserInfo } from './user';

/** The bit of a relation that tells that the user has liked the other one. */
export const LIKED = 8;
const [CLOSE_FRIEND, FOLLOWING, MUTUAL_FRIEND, FAN] = [1, 32, 64, 128];

/** What the current user is to another one, told by the bits of a number. */
export const relationOf = (level = 0) => ({
  level,
  isCloseFriend: (level & CLOSE_FRIEND) > 0,
  flag2: (level & 2) > 0,
  flag4: (level & 4) > 0,
  isLiked: (level & LIKED) > 0,
  flag16: (level & 16) > 0,
  isFollowing: (level & FOLLOWING) > 0,
  isMutualFriend: (level & MUTUAL_FRIEND) > 0,
  isFan: (level & FAN) > 0,
  /** The user may write without a greeting first: to close friends, friends and people who were greeted. */
  mayWrite: (level & (CLOSE_FRIEND | LIKED | MUTUAL_FRIEND)) > 0,
});

export type RelationLevel = ReturnType<typeof relationOf>;

/** Whether another user follows the current one: `flag` is 0 for no. */
export class OtherAttentionMe extends record({ uid: int(), flag: int() }) {}

/** A gift that makes a close friend. */
export class SetFriendGiftModel extends record({
  id: int(),
  price: int(),
  name: text(),
  icon: text(),
}) {}

const people = everyOf(() => UserInfo);

/** A list, or the JSON text as which it is written. */
const users = field(
  (value) => people.read(typeof value === 'string' ? JSON.parse(value || '[]') : value),
  [],
  (list) => JSON.stringify(list),
);

/** What is new among visitors, likes and followers. Times are in seconds. */
export class VisitorNumModel extends record({
  visitorNum: int(0),
  /** Of the last seven days, then of a longer time. */
  visitorShortNum: int(0),
  visitorLongNum: int(0),
  applyFriendNum: int(0),
  likeMeNum: int(0),
  newLikeMeList: users,
  newVisitorList: users,
  newVisitorTimeStamp: int(0),
  newLikeMeTimeStamp: int(0),
  likeMeTotal: int(0),
  followMeNum: int(0),
  followMeTotal: int(0),
  newFollowMeTimeStamp: int(0),
  newFollowMeList: users,
}) {}

/** A page of visitors, or of people whom the user visited. */
export class VisitorRecordModel extends record({
  today: int(0),
  repeat: int(0),
  sameCity: int(0),
  total: int(0),
  hasMore: int(0),
  /** Asks for the next page. */
  timestamp: int(0),
  defaultPortrait: int(0),
  comparisonGroup: text(''),
  hideMore: int(0),
  user: users,
  newCount: at('new', int(0)),
}) {}
