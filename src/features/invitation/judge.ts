import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';

/** Reports whether an invitation is shown: without a `reason` it is. */
export function judge(messageUId: string, reason?: string) {
  if (reason) Logger.info(`skip invitation ${messageUId}: ${reason}`);
  const result = reason ? { result: '0', reason } : { result: '1' };
  maidianApi.upload('judge_rc_result', 'action', { rc_msg_id: messageUId, ...result });
}
