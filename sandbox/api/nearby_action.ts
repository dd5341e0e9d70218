/*
 * Answers the page of people nearby. The guests are filtered by the caller's own data and the
 * wanted ages, turned into records, sorted, and cut into a page that tells where the wanted area
 * ends. The caller may be unknown, and then neither gender nor blocks exclude anybody.
 */
import { refuse } from '../refusal';
import { isAged, type Person } from '../world/person';
import { isIn } from '../world/places';
import { userRecord } from '../world/records';
import { type Answers, beside, page } from './answers';

const AREA_WIDENED = 2;

export const nearbyAnswers: Answers = {
  /** People of the other gender: first those from the wanted area, then the others, each by distance. */
  'POST /api/user/recommend/home_page': ({ params, user, world }) => {
    const area = areaOf(params.text('extra'));
    const size = params.int('size', 20);
    const isBlocked = (uid: number) => !!user && world.blocks.has(user.id, uid);
    const isMeant = ({ id, gender }: Person) => id !== user?.id && gender !== user?.gender && !isBlocked(id);
    const fitting = world.guests.filter((person) => isMeant(person) && isAged(params.text('screen_ages'), person.age));
    const records = fitting.map((person) => userRecord(world, person, user));
    // Reads the leading number of the distance; a record without one counts as 0 and comes first
    // in its group.
    const far = ({ distance }: { distance?: unknown }) => Number.parseFloat(String(distance)) || 0;
    const isNear = ({ location }: { location?: unknown }) => isIn(area, String(location));
    records.sort((a, b) => Number(isNear(b)) - Number(isNear(a)) || far(a) - far(b));
    // A refresh asks for the next page, so after the last one it starts again.
    const pages = Math.ceil(records.length / size) || 1;
    // With 45 records and a size of 20 there are 3 pages, so `page_idx` 3 shows page 0 again.
    const { items, hasMore } = page(records, (params.int('page_idx') % pages) * size, size);
    // An index within this page, not the whole list; -1 means no notice.
    const widened = items.findIndex((record) => !isNear(record));
    const notice = widened >= 0 && { expland_index: widened, expland_flag: AREA_WIDENED };
    return beside({ extra: JSON.stringify({ location: area }), has_more: hasMore, banner_data: [], ...notice }, items);
  },
};

function areaOf(extra: string): string {
  try {
    return extra ? String(JSON.parse(extra).location ?? '') : '';
  } catch {
    // Valid JSON without properties, such as `null`, ends here too.
    throw refuse(400, '参数错误：extra');
  }
}
