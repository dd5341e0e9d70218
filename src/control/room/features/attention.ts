import { nav } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { RoomFeature } from '../room_feature';

const SECOND = 1000;
/** So many of them after something else has ended, he looks at the room again. */
const CALM = 2;

/** Whether the user looks at the room and does nothing else. Only then may it prompt him by itself. */
export class RoomAttention extends RoomFeature {
  #touchedAt = -Infinity;

  /** A finger has come down in the room. Nothing may slip under the next tap. */
  touched() {
    this.#touchedAt = performance.now();
  }

  get isFree(): boolean {
    const { gifts, effects, invitations, sendMessageController } = this.room;
    return (
      performance.now() - this.#touchedAt >= CALM * SECOND &&
      nav.current.name === this.kind.page && // no other page, dialog or sheet
      !gifts.isOpen &&
      !effects.giftDispatcher.isPlaying && // nothing covers what somebody has paid for
      !invitations.isInviteJoinLiveDialogShowing &&
      !sendMessageController.handleIsShowSendMsgWrap() &&
      Dadavav.instance.appLifecycleState === 'resumed'
    );
  }

  /** Calls `come` at once, or when he is free. The result calls it off. */
  whenFree(come: () => void): () => void {
    if (this.isFree) {
      come();
      return () => {};
    }
    let calm = 0;
    const stop = this.every(SECOND, () => {
      calm = this.isFree ? calm + 1 : 0;
      if (calm < CALM) return;
      stop();
      come();
    });
    return stop;
  }
}
