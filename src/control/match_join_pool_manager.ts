import { matchAction } from '#/api/match_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';

/** The pool of those who can be matched with a stranger at any moment. */
export const MatchJoinPoolManager = {
  /** Nobody is matched who is in a room or leaves. */
  async popPool() {
    if (DorvZTConfigManager.instance.showMatch) await matchAction.doPopPool();
  },
};
