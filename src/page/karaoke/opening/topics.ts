import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { int, record, text } from '#/base/record';
import { click } from '#/control/track/event';
import { untilAnswered } from '#/control/until_told';
import { readEach } from '#/utils/read_each';

/** What people can talk about. */
export class Topic extends record({ id: int(0), topic: text('') }) {}

const trackTap = click('hall_chat_room_creatroom_danmu');
const trackDice = click('hall_chat_room_creatroom_switch');
/** Each pick by chance, also the first, for which nobody has asked. */
const trackPick = click('hall_chatroom_creatroom_switch');

export class Topics extends Controller {
  all: readonly Topic[] = [];
  chosen?: Topic;

  override onInit() {
    void this.#load();
  }

  async #load() {
    const answer = await untilAnswered(this, roomAction.getChatTopicList);
    if (!answer) return;
    if (answer.errorCode !== 0) {
      Logger.info(`open chat room get topic list fail with error: ${answer.errorMsg}`);
      return toastFailure(answer);
    }
    this.all = answer.readOr([], ({ topic }) => readEach(topic, Topic));
    this.#pick();
  }

  choose(topic: Topic) {
    this.chosen = topic;
    trackTap();
    this.update();
  }

  readonly rollDice = () => {
    trackDice();
    this.#pick();
  };

  #pick() {
    trackPick();
    this.chosen = this.all[Math.floor(Math.random() * this.all.length)];
    this.update();
  }
}
