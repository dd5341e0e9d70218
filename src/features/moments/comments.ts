import { dynamicAction } from '#/api/dynamic_action';
import { type Page, PagedRows } from '#/control/paged_rows';
import { CommentInfo, setLiked } from '#/model/comment';
import type { DynamicInfo } from '#/model/moment';
import { readEach } from '#/utils/read_each';
import { CommentComposer } from './comment_composer';

/** The comments on a moment, and where its reader writes one. Each page and sheet has its own. */
export class Comments extends PagedRows<CommentInfo> {
  readonly composer: CommentComposer;
  /** Where the next page begins, if the last comment of the one before was deleted. */
  #end?: number;

  constructor(readonly moment: DynamicInfo) {
    super();
    this.composer = this.own(new CommentComposer(moment, (comment) => comment && this.prepend(comment)));
  }

  override onInit() {
    super.onInit();
    this.listen('delete_comment', (id) => this.#leaveOut(id));
    this.listen('update_coment_like', (comment) => this.#takeLike(comment));
  }

  protected override idOf({ commentId }: CommentInfo) {
    return commentId;
  }

  protected override async load(from = 0) {
    const answer = await dynamicAction.doGetCommentList({
      feed_id: this.moment.id,
      comment_id: from && (this.#end ?? from),
    });
    const { has_more, offset } = answer.json;
    const read = ({ comment }: { comment?: unknown }) => ({
      items: readEach(comment ?? [], CommentInfo),
      next: has_more === 1 ? Number(offset) : undefined,
    });
    return answer.read(read) ?? answer;
  }

  protected override took(_: Page<CommentInfo, number>) {
    this.#end = undefined;
  }

  #leaveOut(id: number) {
    const isLast = this.rows.at(-1)?.commentId === id;
    this.drop(id);
    if (isLast) this.#end = this.rows.at(-1)?.commentId;
  }

  /** The same comment may be open elsewhere as another record. */
  #takeLike({ commentId, isLike }: CommentInfo) {
    this.alter(commentId, (comment) => setLiked(comment, isLike === 1));
  }
}
