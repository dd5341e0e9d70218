import { given, int, record, text } from '#/base/record';

/** A topic as a moment carries it. */
export class TopicBase extends record({ topicCode: text(), topicId: int(), topicName: text() }) {}

/** A topic that can be chosen for a moment. */
export class RecommendedListModel extends record({
  code: text(),
  name: text(),
  id: given<number | undefined>(),
}) {
  isSame({ code, name }: RecommendedListModel) {
    return (this.name ?? '') === (name ?? '') && (this.code ?? '') === (code ?? '');
  }
}

/** A topic as its own page shows it. */
export class TopicInfo extends record({
  code: text(),
  id: int(),
  name: text(''),
  icon: text(),
  bgImg: text(),
  tagImg: text(),
  joinNum: int(),
  desc: text(),
  /** Who can post: 0 all users, 1 matchmakers, other values none. */
  limitRole: int(),
}) {
  /** Why a user of this role can't post here; empty if that is allowed. */
  refusalFor(role: number) {
    if (this.limitRole === 0 || (this.limitRole === 1 && role === 1)) return '';
    return this.limitRole === 1 ? '您好，该话题仅红娘月老可发布' : '您好，该话题暂时不可参与';
  }
}
