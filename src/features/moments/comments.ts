import { dynamicAction } from '#/api/dynamic_action';
import { PagedRows } from '#/control/paged_rows';
import { CommentInfo, setLiked } from '#/model/comment';
import type { DynamicInfo } from '#/model/moment';
import { readEach } from '#/utils/read_each';
import { CommentComposer } from './comment_composer';
import { offsetOf } from './moment_rows';

/** The comments on a moment, and the one that the user is writing. Each page and sheet has its own. */
export class Comments extends PagedRows<CommentInfo> {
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

  protected override async load(offset = 0) {
    const answer = await dynamicAction.doGetCommentList({ feed_id: this.moment.id, comment_id: offset });
    const read = ({ comment }: { comment?: unknown }) => ({
      items: readEach(comment ?? [], CommentInfo),
      next: answer.json.has_more === 1 ? offsetOf(answer.json) : undefined,
    });
    return answer.read(read) ?? answer;
  }

  /** Another open list may have another record of the same comment. */
  #takeLike({ commentId, isLike }: CommentInfo) {
    this.alter(commentId, (comment) => setLiked(comment, isLike === 1));
  }
}
