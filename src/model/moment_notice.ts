import { int, nested, record } from '#/base/record';
import { upload, words } from './tamed';
import { UserInfo } from './user';

/** Who did something, to whom and in which words. */
class Content extends record({
  text: words(),
  fromUser: nested(() => UserInfo),
  toUser: nested(() => UserInfo),
  entityId: int(),
}) {}

/** Tells that somebody cared for the user's moment or comment. */
export class NoticeMessageModel extends record({
  feedId: int(),
  /** A picture of the moment; where it has none, its text is shown. */
  feedAlbums: upload(),
  feedText: words(),
  /** 0 commented on the moment, 1 answered a comment, 2 mentioned the user, 3 liked the moment, 4 a comment. */
  opType: int(),
  createAt: int(),
  content: nested(() => Content),
}) {
  /** Several people may like a moment within one second. */
  get id() {
    const { feedId, createAt, opType, content } = this;
    return [feedId, createAt, opType, content?.fromUser?.id, content?.text].join(' ');
  }
}
