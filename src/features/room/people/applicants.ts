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

export interface RoomRequestJoinLiveUsersChangedListener {
  onRequestJoinLiveUserAdd(user: UserInfo): void;
  onRequestJoinLiveUserRemove(user: UserInfo): void;
}

/** The users who have asked for a room's mic. */
export abstract class MicApplicants extends Controller {
  readonly #listeners = new Listeners<RoomRequestJoinLiveUsersChangedListener>();

  constructor(readonly room: RoomController) {
    super();
  }

  /** Who has waited longest comes first. */
  abstract get users(): readonly UserInfo[];

  /** Returns a function that removes the listener. */
  registerRequestJoinLiveUsersChangedListener(listener: RoomRequestJoinLiveUsersChangedListener): () => void {
    return this.#listeners.add(listener);
  }

  protected tell(event: keyof RoomRequestJoinLiveUsersChangedListener, user: UserInfo) {
    this.#listeners.tell(event, user);
  }

  /** The server asks for a real-name verification first. In a private room the user leaves the room for it, and also on refusal. */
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
