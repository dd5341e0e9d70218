import { sayLoveOf } from '../../world/say_love';
import type { Answers } from '../answers';

/** The woman and the man on the mic, and what her gifts bring them. */
export const sayLoveAnswers: Answers = {
  'GET /api/play/intimate': ({ params, world }) => {
    const room = world.rooms.live(params.text('liveid'));
    return room && sayLoveOf(world, room)?.state;
  },
};
