import { recommendAction } from '#/api/recommend_action';
import { int, num, record } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackImRecommend1v1 } from '#/control/track/track_recommended';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { ImConversationItemController } from './conversation_item';
import { ConversationSource } from './conversation_source';
import { ImConversationRecommendUser } from './models';

/** So many are in the row. */
const MOST = 10;

/** People to talk to, in a row of their own at a place that the server chooses. */
export class RecommendedPeople extends ConversationSource {
  readonly #row = new ImConversationItemController(new ImConversationRecommendUser([]));
  /** When they were chosen, in seconds; 0 until the user has seen them. */
  #updateTime = 0;

  get users(): readonly UserInfo[] {
    return this.#row.item.recommendUsers;
  }

  override onInit() {
    this.listen('change_social_tab', () => this.#seen());
    // Only then it is known whether there is to be such a row.
    this.listen('update_user_select_info', () => void (this.users.length || this.onLoad()));
  }

  override async onLoad() {
    if (!isWanted()) return;
    const answer = await this.whileOpen(recommendAction.doGetSocialRecommendUser(MOST, 1, 0));
    const users = readEach(answer?.data?.list, UserInfo);
    if (users.length) this.#show(users);
  }

  /** Others, whom the user has just been shown. */
  setRecommendUsers(users: readonly UserInfo[]) {
    this.#show(users);
    this.#updateTime = now();
  }

  override arrange(rows: readonly ImConversationItemController[]) {
    if (!this.#isDue) return rows;
    const place = Math.max(0, this.#config.position - 1);
    return [...rows.slice(0, place), this.#row, ...rows.slice(place)];
  }

  get #config() {
    return RowConfig.fromJson(DorvZTConfigManager.instance.socialRecommendConfig ?? {});
  }

  /** Nobody needs them before there is a list. */
  get #isDue() {
    return isWanted() && this.users.length > 0 && this.list.conversationItemMap.size > this.#config.showLimit;
  }

  #show(users: readonly UserInfo[]) {
    this.#row.show(new ImConversationRecommendUser(users.slice(0, MOST)));
    this.list.sort();
  }

  #seen() {
    if (!this.users.length) return void this.onLoad(); // the first answer may have been lost
    if (!this.#isDue) return;
    if (!this.#updateTime) trackImRecommend1v1();
    else if (now() - this.#updateTime > this.#config.refreshTime) void this.onLoad();
    else return;
    this.#updateTime = now();
  }
}

/** `position` counts from 1, `refreshTime` in seconds. */
class RowConfig extends record({ position: int(4), showLimit: num(2), refreshTime: num(Number.POSITIVE_INFINITY) }) {}

function isWanted() {
  const { socialRecommendConfig, imIsShowVideo } = DorvZTConfigManager.instance;
  return !!socialRecommendConfig && imIsShowVideo === 1;
}

const now = () => Math.trunc(Date.now() / 1000);
