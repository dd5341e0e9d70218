import { here } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { thisLogin } from '#/features/login/this_login';
import { bring } from '#/features/room/when_calm';
import type { UserInfo } from '#/model/user';
import { askedBy } from '#/utils/dialog_util';
import { hasPassed } from '#/utils/time_util';
import { CompanyCall } from './call';
import { lookForCall } from './look_for_call';
import { CallSource, calling, videoCall } from './video_call';

const SECOND = 1000;
/** Nobody waits longer for a call to go on: whoever looks at his phone in the morning isn't led to ring at once. */
const PATIENCE = 600 * SECOND;

/**
 * The network or the end of an app has broken off a call, and nobody has hung up. Whoever still sits in their room takes
 * the next one there. The other one may call already; and as long as this phone has no network, nothing is offered.
 */
export async function offerToCallAgain(user: UserInfo) {
  const isHere = here();
  const since = Date.now();
  const isOver = () => !!CompanyCall.current || calling.isUnderWay(user.id) || hasPassed(PATIENCE, since);
  await lookForCall();
  if (isOver() || !isHere()) return;
  const question = { title: '通话意外断开了', content: '重新呼叫对方，就能继续通话' };
  const buttons = { confirmText: '重新呼叫', cancelText: '不用了' };
  const ask = () => bring(() => showConfirmDialog({ ...question, ...buttons }));
  const login = thisLogin();
  const isWanted = await askedBy(login, ask, (close) => login.every(SECOND, () => isOver() && close()));
  if (isWanted) await videoCall(user, CallSource.record, { goesOn: true });
}
