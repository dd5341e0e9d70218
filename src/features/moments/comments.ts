import { dynamicAction } from '#/api/dynamic_action';
import { PagedRows } from '#/control/paged_rows';
import { CommentInfo, setLiked } from '#/model/comment';
import type { DynamicInfo } from '#/model/moment';
import { readEach } from '#/utils/read_each';
import { CommentComposer } from './comment_composer';

/** The comments on a moment, and the one that the user is writing. Each page and sheet has its own. */
export class Comments extends PagedRows<CommentInfo, true> {
  readonly composer: CommentComposer;

  constructor(readonly moment: DynamicInfo) {
    super();
    this.composer = this.own(new CommentComposer(moment));
  }

  override onInit() {
    super.onInit();
    this.listen('comment.published', ({ moment, comment }) => {
      if (moment.id === this.moment.id) this.prepend(comment);
    });
    this.listen('delete_comment', (id) => this.drop(id));
    this.listen('update_coment_like', (comment) => this.#takeLike(comment));
  }

  protected override idOf({ commentId }: CommentInfo) {
    return commentId;
  }

  /** The next page follows on the last comment that is shown. */
  protected override async load(isMore?: true) {
    const answer = await dynamicAction.doGetCommentList({
      feed_id: this.moment.id,
      comment_id: (isMore && this.rows.at(-1)?.commentId) ?? 0,
    });
    const read = ({ comment }: { comment?: unknown }) => ({
      items: readEach(comment ?? [], CommentInfo),
      next: answer.json.has_more === 1 ? (true as const) : undefined,
    });
    return answer.read(read) ?? answer;
  }

  /** Another open list may have another record of the same comment. */
  #takeLike({ commentId, isLike }: CommentInfo) {
    this.alter(commentId, (comment) => setLiked(comment, isLike === 1));
  }
}
