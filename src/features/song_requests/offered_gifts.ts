import { Controller } from '#/base/controller';
import type { GiftModel } from '#/model/gift';

/** Gifts of which the user chooses one. */
export class OfferedGifts extends Controller {
  /** Nothing until they are known. */
  gifts?: readonly GiftModel[];
  hasFailed = false;

  constructor(readonly ask: () => Promise<readonly GiftModel[] | undefined>) {
    super();
  }

  override onInit() {
    void this.load();
  }

  readonly load = async () => {
    this.hasFailed = false;
    this.update();
    const gifts = await this.whileOpen(this.ask());
    this.gifts = gifts ?? this.gifts;
    this.hasFailed = !gifts;
    this.update();
  };
}
