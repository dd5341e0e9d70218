import { askVendor } from './ask_vendor';

/** Pays an order that the server has signed. Only the status "9000" is a payment; "8000" and "6004" may become one. */
export async function payWithAlipay(order: string): Promise<{ resultStatus: string }> {
  const paid = await askVendor('alipay', 'pay', { order });
  return { resultStatus: paid ? '9000' : '6001' };
}
