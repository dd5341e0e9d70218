import { maidianApi } from '#/api/maidian';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { setLoginIndexSelectProtocol } from '#/utils/prefs/login';
import { showConsentDialog } from './consent_dialog';
import type { LandingState } from './landing_state';

/** Milliseconds for which something points at the box. */
const SHAKE = 2000;

/** Whether the user has agreed to the terms, without which no login begins. */
export class Consent {
  selectedProtocol = false;
  /** Logging in counts as agreeing. */
  protocolPreAgreed = false;
  /** A login without consent makes the box to tick shake, in place of asking with a dialog. */
  shakesBox = false;
  /** Only asked for before a code is sent. */
  deferConsent = false;
  protocolShaking = false;

  constructor(readonly page: LandingState) {}

  get isGiven() {
    return this.selectedProtocol || this.protocolPreAgreed;
  }

  readSwitches() {
    const { loginProtocolOn, loginProtocolDialogOn, loginIsHuaweiAb } = DorvZTConfigManager.instance;
    this.protocolPreAgreed = loginProtocolOn;
    this.shakesBox = loginProtocolDialogOn;
    this.deferConsent = this.page.isNewDesign && loginIsHuaweiAb;
  }

  toggle() {
    this.selectedProtocol = !this.selectedProtocol;
    if (this.selectedProtocol) maidianApi.upload('login_index_select_protocol', 'click', {}, { realTime: true });
    this.page.update();
  }

  /**
   * Runs `login` once the user has agreed. `way` is its name in the statistics, `blocked` the event that tells that the
   * consent was missing.
   */
  async before(way: string, blocked: string, login: () => unknown) {
    if (!this.isGiven) {
      if (blocked) maidianApi.upload(blocked, 'click', {}, { realTime: true });
      if (!(await this.#ask(way))) return;
    }
    setLoginIndexSelectProtocol();
    login();
  }

  async #ask(way: string): Promise<boolean> {
    if (this.shakesBox) {
      this.#shake();
      return false;
    }
    maidianApi.upload('privacy_pop_show', 'click', { way }, { realTime: true });
    const agrees = await showConsentDialog(this);
    if (agrees === false) maidianApi.upload('privacy_pop_close', 'click', { way });
    if (!agrees) return false;
    maidianApi.upload('privacy_pop_agree', 'click', { way }, { realTime: true });
    this.selectedProtocol = true;
    this.page.update();
    return true;
  }

  #shake() {
    if (this.protocolShaking) return;
    this.protocolShaking = true;
    this.page.update();
    this.page.after(SHAKE, () => {
      this.protocolShaking = false;
      this.page.update();
    });
  }
}
