import { visit } from '#/control/track/event';

/** A vendor is about to get an order. */
export const trackPayment = visit('pay_api_call');
