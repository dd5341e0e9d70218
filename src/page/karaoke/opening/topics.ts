import { chatRoomAction } from '#/api/chat_room_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { int, record, text } from '#/base/record';
import { click } from '#/control/track/event';
import { readEach } from '#/utils/read_each';

/** Something to talk about in a chat room. */
export class Topic extends record({ id: int(0), topic: text('') }) {}

const trackTap = click('hall_chat_room_creatroom_danmu');
const trackDice = click('hall_chat_room_creatroom_switch');
/** Each random pick, also the first one that comes with the topics. */
const trackPick = click('hall_chatroom_creatroom_switch');

export class Topics extends Controller {
  all: readonly Topic[] = [];
  chosen?: Topic;

  override onInit() {
    void this.#load();
  }

  async #load() {
    const answer = await chatRoomAction.doGetChatRoomConfig();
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
