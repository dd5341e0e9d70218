import { int, nested, record, text } from '#/base/record';
import { UserInfo } from './user';

class Content extends record({
  text: text(),
  fromUser: nested(() => UserInfo),
  toUser: nested(() => UserInfo),
  entityId: int(),
}) {}

/** A comment on, or a like of, one of the user's moments or comments. */
export class NoticeMessageModel extends record({
  feedId: int(),
  feedIdS: text(),
  /** A picture of the moment; where it has none, its text is shown. */
  feedAlbums: text(),
  feedText: text(),
  /** 0 commented on the moment, 1 answered a comment, 2 mentioned the user, 3 liked the moment, 4 a comment. */
  opType: int(),
  createAt: int(),
  content: nested(() => Content),
}) {
  /** The moment, as `DynamicInfo.id` names it. */
  get moment() {
    return this.feedIdS || String(this.feedId ?? 0);
  }

  /** Notices have no id of their own. Several people may like a moment within one second. */
  get id() {
    const { moment, createAt, opType, content } = this;
    return [moment, createAt, opType, content?.fromUser?.id, content?.text].join(' ');
  }
}
