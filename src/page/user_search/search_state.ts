import { userAction } from '#/api/user_action';
import { Controller } from '#/base/controller';
import { jumpUtil } from '#/components/open_person';
import { isSeenLive } from '#/components/presence';
import { click } from '#/control/track/event';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { getSearchContentList, setSearchContentList } from '#/utils/prefs/home';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

const trackClick = click('search_click', (uid: number, isLive: boolean) => ({
  uid: String(uid),
  blind_state: isLive ? '1' : '0',
}));

/** Finds people by their number or nickname, anew with each change of the text. */
export class SearchState extends Controller {
  keyword = '';
  found: readonly UserBase[] = [];
  /** The last search found nobody. */
  isNobody = false;
  /** The last search got no result. */
  hasFailed = false;
  /** Earlier searches, the latest first. */
  history = getSearchContentList();

  readonly type = (text: string) => {
    this.keyword = text;
    this.hasFailed = false;
    this.isNobody = false;
    if (text) void this.#search(text);
    else this.found = [];
    this.update();
  };

  readonly retry = () => this.type(this.keyword);

  async #search(text: string) {
    const { data, errorCode, errorMsg } = await userAction.doSearchUserInfo(text);
    if (this.closed || text !== this.keyword) return;
    this.hasFailed = errorCode !== 0;
    this.found = this.hasFailed ? [] : readEach(data, UserBase); // an earlier result doesn't answer this text
    this.isNobody = !this.hasFailed && !this.found.length;
    if (this.hasFailed && errorMsg) showToastWidget(errorMsg);
    this.update();
  }

  readonly remember = () => {
    if (this.keyword) this.#keep([this.keyword, ...this.history.filter((text) => text !== this.keyword)]);
  };

  searchAgain(text: string) {
    this.type(text);
    this.remember();
  }

  readonly forget = () => this.#keep([]);

  #keep(history: string[]) {
    this.history = history;
    setSearchContentList(history);
    this.update();
  }

  /** Opens the room in which the person is live, unless they hide it, or else their page. */
  async open(found: UserBase) {
    const user = UserInfo.fromUserBase(found);
    const room = isSeenLive(user) ? user.liveinfo : undefined;
    if (room) await jumpToRoom(RoomInfo.fromJson(room.toJson()), 'search');
    else void jumpUtil.jumpToUserDataPage(user.id, { fromPage: 'search_page', enter: 'search' });
    trackClick(user.id, !!room);
  }
}
