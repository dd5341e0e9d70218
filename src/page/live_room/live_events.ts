import { Controller } from '#/base/controller';
import type { RoomController } from '#/features/room/room_controller';
import { roomViews } from '#/features/room/shown_later';
import { whenCredited } from '#/features/wallet/pay_adapter';

/** What happens elsewhere in the app and matters in live rooms only. */
export class LiveEvents extends Controller {
  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    const { room } = this;
    this.listen('morva_pay_callback', () => whenCredited(this, () => room.micCard.count())); // a gift bag has some
    this.listen('sign_in_use_link_card', () => void room.applying.requestJoinLive({ manual: true }));
    if (room.role === 'host')
      this.listen('show_new_year_dialog', ({ reward_round }) => void roomViews.showHostReward(reward_round));
  }
}
