import { Controller } from '#/base/controller';
import type { RoomController } from '#/features/room/room_controller';
import { roomViews } from '#/features/room/shown_later';
import { whenCredited } from '#/features/wallet/pay_adapter';

/** What a live room does about events from elsewhere in the app that other rooms ignore. */
export class LiveEvents extends Controller {
  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    const { room } = this;
    this.listen('morva_pay_callback', () => whenCredited(this, () => room.micCard.count())); // the user may have bought cards for the mic
    this.listen('sign_in_use_link_card', () => void room.applying.requestJoinLive());
    if (room.role === 'host')
      this.listen('show_new_year_dialog', ({ reward_round }) => void roomViews.showHostReward(reward_round));
  }
}
