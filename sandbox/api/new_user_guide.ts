import { refuse } from '../refusal';
import { isNewHere } from '../world/person';
import type { Answers } from './answers';
import { Params } from './params';

export const newUserGuideAnswers: Answers = {
  /** New users get one card for the mic. Asked for the "card", "flag" 1 says that it was received. */
  'POST /api/room/link/stay': ({ me, params, world }) => {
    const hasCard = world.welcomed.has(me.id);
    if (params.text('op_type') === 'query') {
      const isCard = new Params(params.map('op_param')).text('query_type') === 'card';
      return { flag: (isCard ? hasCard : isNewHere(me) && !world.rooms.with(me.id)) ? 1 : 0, pop_num: 3 };
    }
    if (hasCard || !isNewHere(me)) throw refuse(1405, '你已经领取过了');
    world.welcomed.add(me.id);
    world.cards.addLinkCards(me.id, 0);
  },
};
