import { loginAction } from '#/api/login_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { nav, type Route } from '#/base/navigation';
import { Act } from '#/control/act';
import { idCardIn } from '#/features/certification/certificate';
import { isAsking } from './id_card_state';

export class AttestState extends Controller {
  readonly goOn = this.own(new Act(() => this.#goOn()));

  constructor(
    readonly route: Route,
    /** Nothing is to be read here on the way to the form. */
    public isPassing: boolean,
  ) {
    super();
  }

  override onInit() {
    if (this.isPassing) void this.goOn.run();
  }

  async #goOn() {
    const answer = await this.whileOpen(loginAction.getAuthentication());
    // Who is elsewhere by now, or has no answer, finds the way on here.
    this.isPassing = false;
    this.update();
    if (!answer || !this.route.isCurrent) return;
    const known = idCardIn(answer);
    if (known) return void nav.pushAbove(isAsking, '/attest/idcard', { ...known, authType: 'REAL_NAME_AUTH' });
    toastFailure(answer);
    nav.popUntil(isAsking);
  }
}
