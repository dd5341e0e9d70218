import { giftAction } from '#/api/gift_action';
import { type Page, PagedRows } from '#/control/paged_rows';
import type { GiftRankUser } from '#/model/user_base';

interface GuardPage extends Page<GiftRankUser, never> {
  first: readonly GiftRankUser[];
}

/** The guards of a user. The server tells which of them stand on the podium. */
export class Guards extends PagedRows<GiftRankUser, never, GuardPage> {
  podium: readonly GiftRankUser[] = [];

  constructor(readonly uid: number) {
    super();
  }

  protected override idOf = ({ uid }: GiftRankUser) => uid;

  protected override async load() {
    const { errorCode, list, guard } = await giftAction.doGetGuardMultiList(this.uid);
    return errorCode === 0 ? { items: list, first: guard } : { errorCode };
  }

  protected override took({ first }: GuardPage) {
    this.podium = first;
  }
}
