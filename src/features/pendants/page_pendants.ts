import { configAction } from '#/api/config_action';
import { Controller } from '#/base/controller';
import { untilTold } from '#/control/until_told';
import { Dadavav } from '#/model/dadavav';
import { DuvarurModel } from '#/model/pendant';
import { readEach } from '#/utils/read_each';

/** The pages that have pendants, as the server counts them. */
export const PendantsAt = { room: 0, nearby: 1, hall: 2, messages: 3, chat: 9, rewards: 10 } as const;
export type Pos = (typeof PendantsAt)[keyof typeof PendantsAt];

/** The pendants of one page. */
export class PagePendants extends Controller {
  /** In the server's order. */
  list: readonly DuvarurModel[] = [];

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

  async #load() {
    const ask = async () => {
      const answer = await configAction.doGetRoomWidgets(this.roomType, this.pos);
      return answer.read(({ list }) => readEach(list, DuvarurModel));
    };
    const told = await untilTold(this, ask);
    const now = Dadavav.instance.getServerTimestampInSeconds();
    this.list = told?.filter((pendant) => pendant.isShownAt(now)) ?? this.list;
    this.update();
  }
}
