import type { ApiResponse } from '#/api/api_common';
import { sources } from '#/api/fetcher';
import { isMap, type Json } from '#/base/record';
import { showRiskDialog } from '#/components/dialog/risk_dialog';
import { needWashWhite, riskControlManager } from '#/control/risk_control_manager';
import { Dadavav } from '#/model/dadavav';
import { Risk } from '#/model/risk';

/** The server has refused what an account wants that it takes for a risk. */
export const RISKY = 3711;
/** The account may go on no longer. */
const HIGHEST = 3;

/** True where the user has to show their face first: the page for that opens while `isHere`. */
export function isStoppedByRisk({ data }: ApiResponse, isHere: () => boolean): boolean {
  return isMap(data?.risk_data) && (isLoggedOutByRisk(data.risk_data) || needWashWhite(isHere));
}

/** Keeps what the server holds against the account. True where it may go on no longer. */
export function isLoggedOutByRisk(told: Json): boolean {
  const risk = Risk.fromJson(told);
  riskControlManager.setRisk(risk, Dadavav.instance.currentLogonUser?.id ?? 0);
  if (risk.level !== HIGHEST) return false;
  sources.logout('logout');
  void showRiskDialog();
  return true;
}
