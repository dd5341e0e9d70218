/*
 * Holds the topics chosen for a moment and guards the rules for adding: at most three, and none
 * twice. Recommended and newly created topics both pass through `#add`, which checks both rules.
 * Lists are replaced, not changed in place, and `update` follows each change.
 */
import { dynamicAction } from '#/api/dynamic_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import { untilTold } from '#/control/until_told';
import { RecommendedListModel } from '#/model/topic';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

export const MOST_TOPICS = 3;

export class AddTopicState extends Controller {
  recommended: readonly RecommendedListModel[] = [];
  text = '';
  /** Creates a topic with the typed name, and chooses it. */
  readonly creating = this.own(new Act(() => this.#create()));

  constructor(public chosen: readonly RecommendedListModel[]) {
    super();
  }

  override onInit() {
    maidianApi.upload('dynamicv2_fabutopicbaoguang', 'click');
    void this.#load();
  }

  readonly setText = (text: string) => {
    this.text = text;
    this.update();
  };

  readonly choose = (topic: RecommendedListModel) => {
    maidianApi.upload('dynamicv2_fabuaddtopictuijian', 'click');
    this.#add(topic);
  };

  /**
   * Compares by identity, so it needs the very object from `chosen`, while `#add` finds duplicates
   * with `isSame`.
   */
  readonly remove = (topic: RecommendedListModel) => {
    this.chosen = this.chosen.filter((one) => one !== topic);
    this.update();
  };

  trackDone() {
    maidianApi.upload('dynamicv2_fabuaddtopicanniu', 'click');
  }

  async #load() {
    const ask = async () =>
      (await dynamicAction.fetchRecommendedTopicList()).read(({ list }) => readEach(list ?? [], RecommendedListModel));
    // If no list comes back, the recommendations are empty, not undefined, so the page can map
    // them.
    this.recommended = (await untilTold(this, ask)) ?? [];
    this.update();
  }

  async #create() {
    // Checked before the request to spare it when there is no room. `#add` checks again, as
    // another topic may have been chosen during the wait.
    if (this.#isFull()) return;
    const answer = await this.whileOpen(dynamicAction.checkTopicData(this.text));
    const topic = answer?.read((data) => RecommendedListModel.fromJson(data));
    // The id is set to 0 whatever the server sent. Without an answer nothing is added or told.
    if (topic) this.#add(Object.assign(topic, { id: 0 }));
    else if (answer) toastFailure(answer);
  }

  #add(topic: RecommendedListModel) {
    if (this.#isFull()) return;
    if (this.chosen.some((one) => one.isSame(topic))) return showToastWidget('不能添加相同的话题');
    this.chosen = [...this.chosen, topic];
    this.update();
  }

  /**
   * Shows the toast itself, so callers just return.
   */
  #isFull(): boolean {
    if (this.chosen.length < MOST_TOPICS) return false;
    showToastWidget('最多只能添加三个话题');
    return true;
  }
}
