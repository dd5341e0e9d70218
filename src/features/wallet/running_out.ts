import type { Controller } from '#/base/controller';
import { userId } from '#/utils/prefs/pref';
import { whenBack } from '#/utils/when_back';

/** Whoever pays by the minute may talk with his phone in his pocket, and would be cut off in mid-sentence. */
export const tellOfRunningOut = (owner: Controller, seconds: number) =>
  whenBack(owner, { uid: userId() ?? 0, title: '钻石快用完了', desc: `通话将在${seconds}秒后结束，充值后可以继续` });
