import { field, int, mapOf, nested, record, text, theirs } from '#/base/record';
import { UserInfo } from './user';

/** Likes a moment or a comment, or takes the like back, as its button does. Each is counted once. */
export function setLiked(liked: { isLike?: number; likeNum?: number }, on: boolean) {
  if ((liked.isLike === 1) === on) return;
  liked.isLike = on ? 1 : 0;
  liked.likeNum = Math.max(0, (liked.likeNum ?? 0) + (on ? 1 : -1));
}

/** The comment that another one answers. */
class CommentReplyInfo extends record({ nick: text(), text: text(), uid: int() }) {}

class CommentContent extends record({
  text: text(),
  /** Whom the text mentions. */
  at: field<Record<string, number | undefined> | undefined>(mapOf(int(0)).read, undefined),
  replyAt: theirs(() => UserInfo),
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
