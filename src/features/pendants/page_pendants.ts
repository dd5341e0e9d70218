import { configAction } from '#/api/config_action';
import { Controller } from '#/base/controller';
import { DuvarurModel } from '#/model/pendant';
import { readEach } from '#/utils/read_each';

/** The pendants of one page, by the number under which the server knows it. */
export class PagePendants extends Controller {
  list: readonly DuvarurModel[] = [];

  constructor(readonly pos: number) {
    super();
  }

  override onInit() {
    this.listen('update_guanjian', () => void this.#load());
    void this.#load();
  }

  /** An answer without any leaves the old ones. */
  async #load() {
    const answer = await this.whileOpen(configAction.doGetRoomWidgets('', this.pos));
    const list = answer?.read((data) => readEach(data.list, DuvarurModel));
    if (!list?.length) return;
    const now = Math.trunc(Date.now() / 1000);
    this.list = list.filter((pendant) => pendant.isShownAt(now));
    this.update();
  }
}
