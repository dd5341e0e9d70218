/*
 * Loads the weekly and the daily ranking together with the links to their full pages, and makes a
 * banner of each complete pair. Rankings, links and titles belong together by their position
 * alone.
 */
import { datingAction } from '#/api/dating_action';
import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { Controller } from '#/base/controller';
import { isMap, type Json } from '#/base/record';
import { SpenderRanking } from '#/model/dating_hall';

const KEY = 'banner_rich_list';

const kinds = [
  { type: 'week', title: '周榜' },
  { type: 'day', title: '日榜' },
] as const;

export interface RankingBanner {
  title: string;
  ranking: SpenderRanking;
  /** "url", "title" and "view_mode" of the page with all of it. */
  link: Json;
}

/** Who spends the most in private rooms, this week and today. */
export class SpenderRankings extends Controller {
  banners: readonly RankingBanner[] = [];

  async load() {
    const [links, ...rankings] = await Promise.all([
      linksOfAll(),
      ...kinds.map(async ({ type }) =>
        (await datingAction.getSpenderRanking(type)).read((data) => SpenderRanking.fromJson(data)),
      ),
    ]);
    // A kind without an end time or a link object is left out, while the other keeps its index and
    // so its own title and link.
    this.banners = kinds.flatMap(({ title }, i) => {
      const [ranking, link] = [rankings[i], links[i]];
      return ranking?.endTime && isMap(link) ? { title, ranking, link } : [];
    });
    this.update();
  }
}

/**
 * Gives an empty list when the entry is missing, switched off or without an array, so no banner
 * appears.
 */
async function linksOfAll(): Promise<readonly unknown[]> {
  const [entry] = entriesOf(await ztAction.doGetDynConfigByKey(KEY));
  const isOn = entry?.key === KEY && entry.onoff !== 0;
  return isOn && Array.isArray(entry.link_list) ? entry.link_list : [];
}
