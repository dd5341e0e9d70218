import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { nav, type Route } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { jumpUtil } from '#/components/open_person';
import type { UserInfo } from '#/model/user';
import { askedBy } from '#/utils/dialog_util';
import { Listeners } from '../listeners';
import { REAL_NAME_FIRST } from '../mic/mic_refusals';
import type { RoomController } from '../room_controller';
import { HOME } from '../room_pages';

/** Hears who begins to wait for the mic, and who waits no longer. */
export interface RoomRequestJoinLiveUsersChangedListener {
  onRequestJoinLiveUserAdd(user: UserInfo): void;
  onRequestJoinLiveUserRemove(user: UserInfo): void;
}

/** Those who want to come to the mic of a room. */
export abstract class MicApplicants extends Controller {
  readonly #listeners = new Listeners<RoomRequestJoinLiveUsersChangedListener>();

  constructor(readonly room: RoomController) {
    super();
  }

  /** Who has waited longest comes first. */
  abstract get users(): readonly UserInfo[];

  /** The result ends it. */
  registerRequestJoinLiveUsersChangedListener(listener: RoomRequestJoinLiveUsersChangedListener): () => void {
    return this.#listeners.add(listener);
  }

  protected tell(event: keyof RoomRequestJoinLiveUsersChangedListener, user: UserInfo) {
    this.#listeners.tell(event, user);
  }

  /** Without it, a private room has nothing to offer him. */
  handleRealNameCertificatePrompt() {
    const report = (what: string) => maidianApi.upload(`certification_pop${what}`, 'action');
    report('');
    const ask = () =>
      showConfirmDialog({
        title: '实名认证',
        content: REAL_NAME_FIRST,
        confirmText: '立刻认证',
        onConfirm: async () => {
          report('_agree');
          await this.#leavePrivateRoom();
          jumpUtil.jumpToAttestPage();
        },
        onCancel: (dialog: Route) => {
          report('_close');
          dialog.close();
          void this.#leavePrivateRoom();
        },
      });
    void askedBy(this, ask);
  }

  async #leavePrivateRoom() {
    if (!this.room.kind.isPrivate) return;
    await this.room.leaveRoom();
    nav.popUntil(HOME);
  }
}
