/*
 * Loads the recommended people page by page and remembers where the next request goes on. `load`
 * reads the mark and returns a new one with its page, and `took` stores it. A refresh therefore
 * continues from the mark, unless 'update-nearby-list' or the last page has put it back to the
 * start. Events also refresh the view, mark a person as greeted, or feed a count of location
 * changes.
 */
import { maidianApi } from '#/api/maidian';
import { nearbyAction } from '#/api/nearby_action';
import { ReportErrorManager } from '#/api/upload_action';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { type Page, PagedRows } from '#/control/paged_rows';
import { trackBlindDatesOffered } from '#/control/track/track_pages';
import { firstViewShown } from '#/features/start/first_view';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { nearbyLoaded } from '#/utils/prefs/home';
import { readEach } from '#/utils/read_each';
import { dateTimeText } from '#/utils/time_util';
import './nearby_events';

/** A row that says that the people below it lie outside the user's filter. */
interface Widened {
  /**
   * Serves as the row's id and also selects its words in `wordsOf`.
   */
  id: 'age_expand' | 'area_expand';
}

export type PersonOrNote = UserInfo | Widened;

/** Where the next request goes on. A refresh goes on there, too, and so brings other people. */
interface Mark {
  /**
   * Counts from 0. `extra` is text from the last answer and goes back to the server unread.
   */
  page: number;
  extra: string;
}
/**
 * Shared by all resets, so a mark is replaced as a whole and its fields are not changed.
 */
const START: Mark = { page: 0, extra: '' };

type People = Page<PersonOrNote, number> & { mark: Mark };

/** If the user's location changes more often than this within ten seconds, an error is reported. */
const MOST_MOVES = 20;

/** The people whom the server recommends near the user. */
export class RecommendedPeople extends PagedRows<PersonOrNote, number, People> {
  protected override readonly retries = 5;
  #mark = START;
  /**
   * The server's time when the first page was asked for. Later pages send the same value.
   */
  #since = 0;
  #moves = 0;
  #endCount = () => {};

  override onInit() {
    super.onInit();
    // The mark must go back before the refresh, because `load` takes its page from there.
    // Otherwise the new conditions would start at the page where the old ones stopped.
    this.listen('update-nearby-list', () => {
      this.#mark = START;
      this.view.current?.toTop();
      void this.refresh();
    });
    this.listen('quelvar-back-to-top-nearby', () => this.view.current?.refresh());
    this.listen('refresh_nearby_status', () => this.view.current?.refresh());
    this.listen('reload-recommend-data', () => {
      this.#countMove();
      this.after(1000, () => this.view.current?.refresh());
    });
    this.listen('thumbsUpSuccess', ({ userId }) =>
      this.alter(userId, (person) => Object.assign(person, { isLike: 1 })),
    );
    this.listen('current_user_info.update', () => this.update());
    trackBlindDatesOffered();
    maidianApi.upload('oldnearby_tab_show', 'visit');
    maidianApi.upload('homepagev2_baoguang', 'visit');
  }

  /**
   * The ten seconds run from the first move and are not extended by later ones. The 21st move
   * within them is reported and starts the count afresh. The timer is ended with it, or it would
   * wipe out the next count halfway.
   */
  #countMove() {
    if (!this.#moves)
      this.#endCount = this.after(10_000, () => {
        this.#moves = 0;
      });
    if (++this.#moves <= MOST_MOVES) return;
    this.#endCount();
    this.#moves = 0;
    const { currentLogonUser: me, projectVersion, buildNumber } = Dadavav.instance;
    const version = `当前版本=${projectVersion} build ${buildNumber}`;
    void ReportErrorManager.reportError(`网络请求异常：uid=${me?.id}，time=${dateTimeText()}，null，${version}`);
  }

  /**
   * `next` only tells a first page from a later one; the page number sent is the mark's.
   */
  protected override async load(next?: number) {
    if (next === undefined) this.#since = Dadavav.instance.getServerTimestampInSeconds();
    const { page, extra } = this.#mark;
    const { getRequestAgeParam, getRequestAreaParam } = SelectAgeAndAreaManager;
    const answer = await nearbyAction.doGetNearbyRecommendList(
      this.#since,
      extra,
      page,
      getRequestAgeParam(),
      getRequestAreaParam(),
    );
    // A refusal carries no mark, so the next try asks for the same page.
    if (answer.errorCode !== 0) return answer;
    const { json } = answer;
    const people = answer.readOr([], (list) => readEach(list, UserInfo));
    const items = withNote(people, json);
    if (!json.has_more) return { items, mark: START }; // a refresh would find nobody after the last page
    // After page 0 with the extra '{"seen":1}', both `next` and the mark say page 1, and the mark
    // keeps that text.
    return { items, next: page + 1, mark: { page: page + 1, extra: String(json.extra ?? '') } };
  }

  protected override took({ mark }: People, isFirst: boolean) {
    this.#mark = mark;
    if (!isFirst) return;
    nearbyLoaded();
    firstViewShown();
  }
}

/**
 * Flag 1 stands for age and any higher one for area; 0 or a missing flag adds no note. With twelve
 * people and index 2 the result is two people, the note, then ten. An index at or past the end
 * adds none, as nobody would follow it; an empty list is covered by this too.
 */
function withNote(people: readonly UserInfo[], { expland_flag, expland_index }: Json): PersonOrNote[] {
  const flag = Number(expland_flag ?? 0);
  const at = Number(expland_index ?? 0);
  if (!(flag > 0) || at >= people.length) return [...people];
  return [...people.slice(0, at), { id: flag === 1 ? 'age_expand' : 'area_expand' }, ...people.slice(at)];
}

/**
 * `||` lets an empty text from the configuration fall back to the built-in words as well.
 */
export function wordsOf({ id }: Widened): string {
  const { mainPageExpandTextMap: words } = DorvZTConfigManager.instance;
  if (id === 'age_expand') return String(words?.expand_age_text || '为您推荐附近更多的优质用户');
  return String(words?.expand_area_text || '为您推荐更多的优质用户');
}
