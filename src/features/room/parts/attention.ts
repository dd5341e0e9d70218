import { nav } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { isCallShown } from '#/utils/toast/toast_overlay';
import { RoomFeature } from '../room_feature';
import { bring } from '../when_calm';

const SECOND = 1000;
/** So many seconds after something else has ended, he looks at the room again. */
const CALM = 2;
/** So many seconds lie at least between two prompts. */
const PEACE = 10;

/** Whether the user looks at the room and does nothing else. Only then may it prompt him by itself. */
export class RoomAttention extends RoomFeature {
  /** Until then nothing may come. */
  #restEnds = 0;

  /** A finger has come down in the room. Nothing may slip under the next tap. */
  touched() {
    this.#rest(CALM);
  }
  /** Something has come by itself, or has gone again. */
  prompted() {
    this.#rest(PEACE);
  }
  #rest(seconds: number) {
    this.#restEnds = Math.max(this.#restEnds, performance.now() + seconds * SECOND);
  }

  get isFree(): boolean {
    const { auctionShows, chatRoom, gifts, effects, hostTasks, invitations, sendMessageController } = this.room;
    return (
      !this.kind.isCall && // two who talk are left alone
      !isCallShown() && // its buttons stand where others would come
      !ShowProgressHud.isAwaited &&
      performance.now() >= this.#restEnds &&
      nav.current?.name === this.kind.page && // no other page, dialog or sheet
      !gifts.isOpen &&
      !hostTasks.isExplaining &&
      !effects.giftDispatcher.isPlaying && // nothing covers what somebody has paid for
      !auctionShows?.isPlaying &&
      !chatRoom?.video.isOnStage && // he reads the words of his song
      !invitations.isInviteJoinLiveDialogShowing &&
      !sendMessageController.handleIsShowSendMsgWrap() &&
      Dadavav.instance.appLifecycleState === 'resumed'
    );
  }

  /** Calls `come` at once, or when he is free. The result calls it off. */
  whenFree(come: () => void): () => void {
    if (this.isFree) {
      bring(come);
      return () => {};
    }
    return this.afterwards(come);
  }

  /** The same for what can wait a moment: it may come together with the end of what it is about, which is shown first. */
  afterwards(come: () => void): () => void {
    let calm = 0;
    const stop = this.every(SECOND, () => {
      calm = this.isFree ? calm + 1 : 0;
      if (calm < CALM) return;
      stop();
      bring(come);
    });
    return stop;
  }
}
