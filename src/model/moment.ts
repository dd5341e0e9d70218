import { everyOf, given, int, list, mapsIn, nested, ReadError, record, text } from '#/base/record';
import { CommentInfo, setLiked } from './comment';
import { Dadavav } from './dadavav';
import { LIKED, relationOf } from './relation';
import { TopicBase } from './topic';
import { UserInfo } from './user';

/** Where a moment was posted. */
class GeoInfo extends record({
  location: text(),
  name: text(),
  adcode: text(),
  citycode: text(),
  locationName: text(),
  /** Province and city, "浙江·杭州" for instance. */
  publishUserLocation: text(),
}) {}

class AttachmentData extends record({
  url: text(),
  w: int(),
  h: int(),
  cover: text(),
  gifCover: text(),
  duration: int(),
}) {}

class Attachment extends record({
  /** 1 a picture; nothing else is shown. */
  type: int(),
  data: nested(() => AttachmentData),
}) {}

export class DynamicContent extends record({
  text: text(),
  topic: everyOf(() => TopicBase),
  attachments: everyOf(() => Attachment),
}) {
  get pictures(): string[] {
    return this.attachments.flatMap(({ type, data }) => (type === 1 && data?.url) || []);
  }
}

class StickInfoModel extends record({
  /** 2 among the recommended moments, 3 among those of its topic. */
  level: int(),
  /** In seconds. */
  deadline: int(),
}) {}

/** A post. Pages share the record and change it in place. */
export class DynamicInfo extends record({
  feedId: int(),
  feedIdS: text(),
  /** 1 a text, 2 pictures, 3 both. */
  type: int(),
  content: nested(() => DynamicContent),
  geoinfo: nested(() => GeoInfo),
  /** In seconds. */
  createAt: int(),
  /** What the viewer is to the author, as `relationOf` reads it. */
  relationLevel: int(),
  /** The same in a word. */
  relation: text(''),
  user: nested(() => UserInfo),
  comment: everyOf(() => CommentInfo),
  likeList: everyOf(() => UserInfo),
  likeNum: int(),
  commentNum: int(0),
  viewNum: int(),
  /** 1 while the viewer likes it. */
  isLike: int(),
  aclType: int(),
  stickInfo: list(nested(() => StickInfoModel)),
  /** Sent with the statistics about the moment. */
  token: text(''),
  isShowNewMember: int(),
  recommendTime: int(),
  recommendScore: int(0),
  headerShowType: given<'normal' | 'attention'>('normal'),
  /** Whether the viewer follows the author, where that is known better than by the relation. */
  followedUser: given<boolean | undefined>(),
}) {
  /** The moment's number as text: it may be too large for a JavaScript number. */
  get id() {
    return this.feedIdS || String(this.feedId ?? 0);
  }

  /** Whether the viewer follows the author. */
  get isAuthorFollowed(): boolean {
    return this.followedUser ?? relationOf(this.relationLevel).isFollowing;
  }

  /** Takes note that the viewer has liked the moment, or taken the like back. */
  liked(on: boolean) {
    setLiked(this, on);
    const me = Dadavav.instance.currentLogonUser;
    const others = this.likeList.filter(({ id }) => id !== me?.id);
    this.likeList = on && me ? [me, ...others] : others;
  }

  /** Takes note that the viewer has greeted the author. */
  greeted() {
    if (this.user) this.user.isLike = 1;
    this.relationLevel = (this.relationLevel ?? 0) | LIKED;
  }

  /** How long the moment stays on top of a list, "2天3小时15分" for instance. */
  stickTimeLeft(level: number) {
    const deadline = this.stickInfo?.findLast((stick) => stick?.level === level)?.deadline ?? 0;
    const minutes = Math.floor((deadline - Dadavav.instance.getServerTimestampInSeconds()) / 60);
    if (minutes < 0) return '';
    return `${Math.floor(minutes / 1440)}天${Math.floor(minutes / 60) % 24}小时${minutes % 60}分`;
  }

  /** Some lists tell only the relation to the author: with any, the author counts as liked. */
  likeAuthorByRelation() {
    if (this.user) this.user.isLike = (this.relationLevel ?? 0) > 0 ? 1 : 0;
  }
}

const moments = everyOf(() => DynamicInfo);

/** The moments of a feed, without entries of other kinds and without what can't be read. */
export function momentsOf(feed: unknown): DynamicInfo[] {
  if (!Array.isArray(feed)) throw ReadError.expected('a list', feed);
  return moments.read(mapsIn(feed).flatMap((entry) => (entry.feed_category === 0 ? (entry.feed_info ?? []) : [])));
}
