import { field, int, mapOf, nested, record, text } from '#/base/record';
import { UserInfo } from './user';

/** Counts the user's like of a moment or a comment, or takes it back. Doing so twice changes nothing. */
export function setLiked(liked: { isLike?: number; likeNum?: number }, on: boolean) {
  if ((liked.isLike === 1) === on) return;
  liked.isLike = on ? 1 : 0;
  liked.likeNum = Math.max(0, (liked.likeNum ?? 0) + (on ? 1 : -1));
}

/** The answered comment. */
class CommentReplyInfo extends record({ nick: text(), text: text(), uid: int() }) {}

class CommentContent extends record({
  text: text(),
  /** The users that the text mentions. */
  at: field<Record<string, number | undefined> | undefined>(mapOf(int(0)).read, undefined),
  replyAt: nested(() => UserInfo),
  /** Of the comment that this one answers; 0 for none. */
  replyId: int(0),
  replyInfo: nested(() => CommentReplyInfo),
}) {}

/** A comment on a moment. */
export class CommentInfo extends record({
  commentId: int(),
  likeNum: int(),
  /** 1 while the viewer likes it. */
  isLike: int(),
  /** In seconds. */
  createAt: int(),
  commentUser: nested(() => UserInfo),
  content: nested(() => CommentContent),
}) {}
