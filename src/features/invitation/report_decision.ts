import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';

/** Tells the statistics whether an invitation is shown, or the `reason` why it isn't. */
export function reportDecision(messageUId: string, reason?: string) {
  if (reason) Logger.info(`skip invitation ${messageUId}: ${reason}`);
  const result = reason ? { result: '0', reason } : { result: '1' };
  maidianApi.upload('judge_rc_result', 'action', { rc_msg_id: messageUId, ...result });
}
