import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { here, nav } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilDone, untilTold } from '#/control/until_told';
import { HOME } from '#/features/room/room_pages';
import { showMatchmakerAgreement } from './matchmaker_agreement';

/** Whether the user may open a room, and which kinds. The server tells. */
export class PermissionToOpen extends Controller {
  readonly #isHere = here();

  override onInit() {
    void this.#check();
    void this.#askToAgree();
  }

  async #check() {
    const config = DorvZTConfigManager.instance;
    if (!(await untilDone(this, () => config.refresh('live_room_status')))) return;
    this.update();
    if (!this.#isHere() || !config.liveDatingStatus?.isAllClosed) return;
    await showConfirmDialog({ title: '暂时无法开播', singleButton: true }, { mustAnswer: true });
    nav.popUntil(HOME);
  }

  async #askToAgree() {
    const status = await untilTold(this, async () =>
      (await roomAction.getAgreementStatus()).read(({ status }) => status),
    );
    if (status === 0 && this.#isHere()) void showMatchmakerAgreement();
  }
}
