import { dynamicAction } from '#/api/dynamic_action';
import { MaidianUtils } from '#/api/maidian';
import { Dadavav } from '#/model/dadavav';
import { type DynamicInfo, momentsOf } from '#/model/moment';
import { MomentRows } from './moment_rows';

/** What somebody has shared. */
export class UserMoments extends MomentRows {
  /** Of all pages. */
  total = 0;
  protected override readonly hides = false;
  /** Places in the list that the statistics know of. */
  readonly #told = new Set<number>();

  constructor(
    readonly uid: number,
    /** What the statistics call the page. */
    readonly tabKey = 'homepage',
  ) {
    super();
  }

  get isOwn() {
    return this.uid === Dadavav.instance.currentLogonUser?.id;
  }

  /** The user hasn't shared anything yet. */
  get isOwnAndEmpty() {
    return this.isOwn && this.isKnown && !this.rows.length;
  }

  override onInit() {
    super.onInit();
    this.listen('dynamic_publish_successful', (moment) => {
      if (!this.isOwn) return;
      this.total++;
      this.prepend(moment);
    });
  }

  override drop(id: unknown) {
    if (this.rows.some((row) => this.idOf(row) === id)) this.total--;
    super.drop(id);
  }

  protected override async load(offset = 0) {
    const answer = await dynamicAction.doGetUserTimeline(this.uid, { offset });
    const moments = answer.errorCode === 0 ? (answer.read(momentsOf) ?? []) : undefined;
    if (!moments) return answer;
    for (const moment of moments) moment.likeAuthorByRelation();
    const { has_more, offset: next, all_total } = answer.json;
    this.total = Number(all_total ?? 0);
    return { items: this.received(moments), next: has_more === 1 ? Number(next ?? 0) : undefined };
  }

  /** Each place once. */
  readonly shown = (moment: DynamicInfo, index: number) => {
    if (this.#told.has(index)) return;
    this.#told.add(index);
    MaidianUtils.reportDynamicMaidian(index, moment, this.tabKey);
  };
}
