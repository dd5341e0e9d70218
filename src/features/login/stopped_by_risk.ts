import type { ApiResponse } from '#/api/api_common';
import { sources } from '#/api/fetcher';
import { isMap, type Json } from '#/base/record';
import { showRiskDialog } from '#/components/dialog/risk_dialog';
import { needWashWhite, riskControlManager } from '#/control/risk_control_manager';
import { Dadavav } from '#/model/dadavav';
import { Risk } from '#/model/risk';

/** Error code: refused because the server takes the account for a risk. */
export const RISKY = 3711;
/** The level of risk at which the account is logged out. */
const HIGHEST = 3;

/** True if the user is logged out or has to pass a face check first. The page for that opens if `isHere`. */
export function isStoppedByRisk({ data }: ApiResponse, isHere: () => boolean): boolean {
  return isMap(data?.risk_data) && (isLoggedOutByRisk(data.risk_data) || needWashWhite(isHere));
}

/** Keeps the account's risk. True if it is so high that the user is logged out. */
export function isLoggedOutByRisk(told: Json): boolean {
  const risk = Risk.fromJson(told);
  riskControlManager.setRisk(risk, Dadavav.instance.currentLogonUser?.id ?? 0);
  if (risk.level !== HIGHEST) return false;
  sources.logout('logout');
  void showRiskDialog();
  return true;
}
