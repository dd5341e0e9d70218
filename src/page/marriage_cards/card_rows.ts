import { Animated } from 'react-native';
import { blindAction } from '#/api/blind_action';
import { int } from '#/base/record';
import { PagedRows } from '#/control/paged_rows';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { BlindDateCornerModel } from '#/model/dating_card';
import type { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';

/** A card on the stack, and how far it is dragged out of its place. */
export class StackedCard {
  readonly place = new Animated.ValueXY();
  constructor(
    readonly record: BlindDateCornerModel,
    readonly user: UserInfo,
  ) {}
}

interface Mark {
  offset: number;
  keyLevel: number;
}

/** The marriage cards that match the user's filters, a page at a time. */
export class CardRows extends PagedRows<StackedCard, Mark> {
  protected override readonly waits = true;

  protected override idOf({ user }: StackedCard) {
    return user.id;
  }

  protected override merged(known: StackedCard) {
    return known;
  }

  protected override async load({ offset, keyLevel }: Mark = { offset: 0, keyLevel: 0 }) {
    const { getRequestAgeParam, getRequestAreaParam } = SelectAgeAndAreaManager;
    const [age, area] = [getRequestAgeParam(), getRequestAreaParam()];
    const answer = await blindAction.getBlindDateCornerList(offset, keyLevel, age, area);
    const page = answer?.read(({ list, offset: end, key_level }) => {
      const items = readEach(list, BlindDateCornerModel).flatMap((record) =>
        record.user && record.blindDateCard ? new StackedCard(record, record.user) : [],
      );
      const next = { offset: int(0).read(end ?? 0), keyLevel: int(0).read(key_level ?? 0) };
      return { items, next: items.length ? next : undefined };
    });
    return page ?? answer ?? { items: [] }; // an offset below 0 asks for nothing: the server has no more cards
  }
}
