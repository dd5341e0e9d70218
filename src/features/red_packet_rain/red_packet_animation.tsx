import { nav, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Svga } from '#/base/views/svga';
import { showQuestion } from '#/utils/dialog_util';

/** Plays the movie of a red packet over everything, once. False where the user has closed it before its end. */
export async function playRedPacket(bytes: Uint8Array): Promise<boolean> {
  let hasEnded = false;
  const end = () => {
    hasEnded = true;
  };
  await showQuestion(<RedPacketAnimationSvga bytes={bytes} onEnd={end} />, { safeArea: false });
  return hasEnded;
}

/** Closes itself at the end of the movie, or if it can't be played, even while something else covers it. */
function RedPacketAnimationSvga({ bytes, onEnd }: { bytes: Uint8Array; onEnd: () => void }) {
  const route = useRoute();
  const close = () => {
    onEnd();
    nav.remove(route);
  };
  return <Svga src={bytes} once onDone={close} style={s.movie} />;
}

const s = sheet({ movie: { width: 375, height: 667 } });
