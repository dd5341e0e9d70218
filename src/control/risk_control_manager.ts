import { nav } from '#/base/navigation';
import type { Risk } from '#/model/risk';

/** What the server holds against the logged-in account. */
export const riskControlManager: { inRisk?: Risk } = {};

/** True for an account that has to show its face before it may go on: the page for that opens. */
export function needWashWhite(): boolean {
  const needed = riskControlManager.inRisk?.level === 2;
  if (needed) void nav.push('login_face_verify');
  return needed;
}
