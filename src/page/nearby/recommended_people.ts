import { maidianApi } from '#/api/maidian';
import { nearbyAction } from '#/api/nearby_action';
import { ReportErrorManager } from '#/api/upload_action';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { type Page, PagedRows } from '#/control/paged_rows';
import { trackBlindDatesOffered } from '#/control/track/track_pages';
import { firstViewShown } from '#/features/start/first_view';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { areNearbyOld, nearbyLoaded } from '#/utils/prefs/home';
import { readEach } from '#/utils/read_each';
import { dateTimeText } from '#/utils/time_util';
import './nearby_events';

/** From here on the server has searched beyond the user's own filter. */
interface Widened {
  id: 'age_expand' | 'area_expand';
}

export type PersonOrNote = UserInfo | Widened;

/** Where the server goes on, also for a refresh, which so brings other people. */
interface Mark {
  page: number;
  extra: string;
}
const START: Mark = { page: 0, extra: '' };

type People = Page<PersonOrNote, number> & { mark: Mark };

/** The user can't be found in more places than these within ten seconds. */
const MOST_PLACES = 20;

/** People near the user who may please him. */
export class RecommendedPeople extends PagedRows<PersonOrNote, number, People> {
  protected override readonly retries = 5;
  #mark = START;
  #since = 0;
  #places = 0;
  #endCount = () => {};

  override onInit() {
    super.onInit();
    this.listen('update-nearby-list', () => {
      this.#mark = START;
      this.view.current?.toTop();
      void this.refresh();
    });
    this.listen('quelvar-back-to-top-nearby', () => this.view.current?.refresh());
    this.listen('refresh_nearby_status', () => this.view.current?.refresh());
    this.listen('app_lifecycle_resumed', () => this.#isOld && this.view.current?.refresh());
    let soon = () => {};
    this.listen('reload-recommend-data', () => {
      this.#countPlace();
      soon();
      soon = this.after(1000, () => this.view.current?.refresh());
    });
    this.listen('thumbsUpSuccess', ({ userId }) =>
      this.alter(userId, (person) => Object.assign(person, { isLike: 1 })),
    );
    this.listen('room_is_over', (roomId) =>
      this.arrange((rows) => {
        for (const row of rows)
          if (row instanceof UserInfo && row.liveinfo?.roomId === roomId) row.liveinfo = undefined;
        return rows;
      }),
    );
    this.listen('current_user_info.update', () => this.update());
    trackBlindDatesOffered();
    maidianApi.upload('oldnearby_tab_show', 'visit');
    maidianApi.upload('homepagev2_baoguang', 'visit');
  }

  #countPlace() {
    if (!this.#places)
      this.#endCount = this.after(10_000, () => {
        this.#places = 0;
      });
    if (++this.#places <= MOST_PLACES) return;
    this.#endCount();
    this.#places = 0;
    const { currentLogonUser: me, projectVersion, buildNumber } = Dadavav.instance;
    const version = `当前版本=${projectVersion} build ${buildNumber}`;
    void ReportErrorManager.reportError(`网络请求异常：uid=${me?.id}，time=${dateTimeText()}，null，${version}`);
  }

  get #isOld() {
    const isOpen = PrivacyGlobalManager.instance.getCurrentTabPageName === 'nearby';
    return isOpen && areNearbyOld();
  }

  protected override async load(next?: number) {
    const isFirst = next === undefined;
    if (isFirst) this.#since = Dadavav.instance.getServerTimestampInSeconds();
    const found = await this.#ask(this.#mark);
    const isOver = isFirst && this.#mark.page > 0 && 'items' in found && !found.items.length;
    return isOver ? this.#ask(START) : found; // after the last of them, the first are better than nobody
  }

  async #ask({ page, extra }: Mark) {
    const { getRequestAgeParam, getRequestAreaParam } = SelectAgeAndAreaManager;
    const answer = await nearbyAction.doGetNearbyRecommendList(
      this.#since,
      extra,
      page,
      getRequestAgeParam(),
      getRequestAreaParam(),
    );
    if (answer.errorCode !== 0) return answer;
    const { json } = answer;
    const people = answer.readOr([], (list) => readEach(list, UserInfo));
    const mark = { page: page + 1, extra: readable(json.extra) };
    return { items: withNote(people, json), next: json.has_more ? mark.page : undefined, mark };
  }

  protected override took({ mark }: People, isFirst: boolean) {
    this.#mark = mark;
    if (!isFirst) return;
    nearbyLoaded();
    firstViewShown();
  }
}

function withNote(people: readonly UserInfo[], { expland_flag, expland_index }: Json): PersonOrNote[] {
  const flag = Number(expland_flag ?? 0);
  const at = Number(expland_index ?? 0);
  if (!(flag > 0) || at >= people.length) return [...people];
  return [...people.slice(0, at), { id: flag === 1 ? 'age_expand' : 'area_expand' }, ...people.slice(at)];
}

/** The request puts the area into it: what can't be read would stop all that follow. */
function readable(extra: unknown): string {
  try {
    const told = JSON.parse(String(extra));
    return told && typeof told === 'object' ? String(extra) : '';
  } catch {
    return '';
  }
}

/** What the list says there. */
export function wordsOf({ id }: Widened): string {
  const { mainPageExpandTextMap: words } = DorvZTConfigManager.instance;
  if (id === 'age_expand') return String(words?.expand_age_text || '为您推荐附近更多的优质用户');
  return String(words?.expand_area_text || '为您推荐更多的优质用户');
}
