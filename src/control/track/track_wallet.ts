import { visit } from './event';

/** The page with the user's balance is shown. */
export const trackBalanceShow = visit('balance_show');
/** A withdrawal is refused for now. */
export const trackWithdrawalBlocking = visit('withdrawal_blocking');
