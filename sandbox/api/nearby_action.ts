import { userRecord } from '../world/records';
import { type Answers, beside, page } from './answers';

const PAGE = 20;

export const nearbyAnswers: Answers = {
  /** People of the other gender, the nearest first. */
  'POST /api/user/recommend/home_page': ({ guest, params, world }) => {
    const [youngest = 18, oldest = 99] = params.text('screen_ages').split('-').map(Number).filter(Boolean);
    const wanted = world.guests.filter(
      ({ id, gender, age }) => id !== guest?.id && gender !== guest?.gender && age >= youngest && age <= oldest,
    );
    const records = wanted.map((person) => userRecord(world, person, guest));
    const far = ({ distance }: { distance?: unknown }) => Number.parseFloat(String(distance)) || 0;
    records.sort((a, b) => far(a) - far(b));
    // A refresh asks for the next page, so after the last one it starts again.
    const pages = Math.ceil(records.length / PAGE) || 1;
    const { items, hasMore } = page(records, (params.int('page_idx') % pages) * PAGE, PAGE);
    return beside({ extra: '', has_more: hasMore, expland_index: 0, banner_data: [] }, items);
  },
};
