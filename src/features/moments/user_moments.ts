import { dynamicAction } from '#/api/dynamic_action';
import { isMe } from '#/model/dadavav';
import { MomentRows, offsetOf } from './moment_rows';

/** The moments of one user. */
export class UserMoments extends MomentRows {
  protected override readonly hides = false;

  constructor(
    readonly uid: number,
    override readonly tabKey = 'homepage',
  ) {
    super();
  }

  get isOwn() {
    return isMe(this.uid);
  }

  get isOwnAndEmpty() {
    return this.isOwn && this.isKnown && !this.rows.length;
  }

  override onInit() {
    super.onInit();
    this.listen('dynamic_publish_successful', (moment) => {
      if (this.isOwn) this.prepend(moment);
    });
  }

  protected override async load(offset = 0) {
    const answer = await dynamicAction.doGetUserTimeline(this.uid, { offset });
    return { ...this.pageOf(answer, offsetOf), total: Number(answer.json.all_total ?? 0) };
  }
}
