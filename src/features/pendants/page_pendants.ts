import { configAction } from '#/api/config_action';
import { Controller } from '#/base/controller';
import { learn } from '#/base/learn';
import { untilTold } from '#/control/until_told';
import { Dadavav } from '#/model/dadavav';
import { DuvarurModel } from '#/model/pendant';
import { readEach } from '#/utils/read_each';

/** The pages that have pendants, as the server counts them. */
export const PendantsAt = { room: 0, nearby: 1, hall: 2, messages: 3, chat: 9, rewards: 10 } as const;
export type Pos = (typeof PendantsAt)[keyof typeof PendantsAt];

const DAY = 24 * 3600;

/** The pendants of one page. Each hangs in its time. */
export class PagePendants extends Controller {
  #all: readonly DuvarurModel[] = [];
  #stopWaiting = () => {};

  constructor(
    readonly pos: Pos,
    readonly roomType = '',
  ) {
    super();
  }

  override onInit() {
    this.listen('update_guanjian', () => void this.#load());
    void this.#load();
  }

  /** Those that hang now, in the server's order. */
  get list(): readonly DuvarurModel[] {
    const now = Dadavav.instance.getServerTimestampInSeconds();
    return this.#all.filter((pendant) => pendant.isShownAt(now));
  }

  #load() {
    const ask = async () => {
      const answer = await configAction.doGetRoomWidgets(this.roomType, this.pos);
      return answer.read(({ list }) => readEach(list, DuvarurModel));
    };
    return learn(this, untilTold(this, ask), (told) => {
      if (!told) return;
      this.#all = told;
      this.#show();
    });
  }

  /** Shows them now, and again whenever one of them comes or goes. */
  #show() {
    this.update();
    const now = Dadavav.instance.getServerTimestampInSeconds();
    const changes = this.#all.flatMap(({ startTime = 0, endTime = 0 }) => [startTime - now, endTime + 1 - now]);
    this.#stopWaiting();
    this.#stopWaiting = this.after(Math.min(DAY, ...changes.filter((wait) => wait > 0)) * 1000, () => this.#show());
  }
}
