import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { nav } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { HOME } from '#/features/room/room_pages';
import { showMatchmakerAgreement } from './matchmaker_agreement';

/** Asks the server which kinds of rooms can be opened, and whether the user still has to accept the agreement. */
export class PermissionToOpen extends Controller {
  override onInit() {
    void this.#loadKinds();
    void this.#askToAgree();
  }

  async #loadKinds() {
    const config = DorvZTConfigManager.instance;
    const isTold = await this.whileOpen(config.refresh('live_room_status'));
    this.update();
    if (!isTold || !config.liveDatingStatus?.isAllClosed) return;
    await showConfirmDialog({ title: '暂时无法开播', singleButton: true }, { mustAnswer: true });
    nav.popUntil(HOME);
  }

  async #askToAgree() {
    const answer = await this.whileOpen(roomAction.getAgreementStatus());
    if (answer?.read(({ status }) => status) === 0) void showMatchmakerAgreement();
  }
}
