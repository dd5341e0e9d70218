import { recommendAction } from '#/api/recommend_action';
import { CONFIG_LOADED, DorvZTConfigManager } from '#/control/config/remote_config';
import { trackImRecommend1v1 } from '#/control/track/track_recommended';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { ImConversationItemController } from './conversation_item';
import { ConversationSource } from './conversation_source';
import { ImConversationRecommendUser } from './models';

/** The most users in the row. */
const MOST = 10;

/** Users whom the server recommends, in a row of their own at a configured place. */
export class RecommendedPeople extends ConversationSource {
  readonly #row = new ImConversationItemController(new ImConversationRecommendUser([]));
  /** When the user was last shown newly loaded ones, in seconds; 0 before the first time. */
  #updateTime = 0;

  get users(): readonly UserInfo[] {
    return this.#row.item.recommendUsers;
  }

  override onInit() {
    this.listen('change_social_tab', () => this.#seen());
    this.listen(CONFIG_LOADED, () => void (this.users.length || this.onLoad()));
  }

  override async onLoad() {
    if (!isWanted()) return;
    const answer = await this.whileOpen(recommendAction.doGetSocialRecommendUser(MOST, 1, 0));
    const users = readEach(answer?.data?.list, UserInfo);
    if (users.length) this.#show(users);
    return answer?.errorCode === 0;
  }

  /** Takes over the users from the page that shows all. */
  setRecommendUsers(users: readonly UserInfo[]) {
    this.#show(users);
    this.#updateTime = now();
  }

  override arrange(rows: readonly ImConversationItemController[]) {
    if (!this.#isDue || !this.users.length) return rows;
    const place = Math.max(0, this.#config.position - 1);
    return [...rows.slice(0, place), this.#row, ...rows.slice(place)];
  }

  /** `position` counts from 1, `refreshTime` is in seconds. */
  get #config() {
    const { position = 4, show_limit = 2, refresh_time } = DorvZTConfigManager.instance.socialRecommendConfig ?? {};
    return { position: Number(position), showLimit: Number(show_limit), refreshTime: Number(refresh_time) };
  }

  /** Not before there are a few other rows. */
  get #isDue() {
    return isWanted() && this.list.conversationItemMap.size > this.#config.showLimit;
  }

  #show(users: readonly UserInfo[]) {
    this.#row.show(new ImConversationRecommendUser(users.slice(0, MOST)));
    this.list.sort();
  }

  /** The user has opened the tab. */
  #seen() {
    if (!this.#isDue) return;
    if (!this.#updateTime) trackImRecommend1v1();
    else if (now() - this.#updateTime > this.#config.refreshTime) void this.onLoad();
    else return;
    this.#updateTime = now();
  }
}

function isWanted() {
  const { socialRecommendConfig, imIsShowVideo } = DorvZTConfigManager.instance;
  return !!socialRecommendConfig && imIsShowVideo === 1;
}

const now = () => Math.trunc(Date.now() / 1000);
