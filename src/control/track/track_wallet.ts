import { visit } from './event';

/** Somebody looks at what he has. */
export const trackBalanceShow = visit('balance_show');
/** Somebody is not to withdraw yet. */
export const trackWithdrawalBlocking = visit('withdrawal_blocking');
