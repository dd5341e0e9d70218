import { randomUUID } from 'node:crypto';
import type { Ask } from './answers';

/** What the app hands to WeChat or Alipay, as the request's "manner" wants it. `price` is in fen. */
export function payRequest({ params, world }: Ask, title: string, price: number, deliver: () => void) {
  const order = world.vendors.order(title, price, deliver);
  if (params.text('manner') === 'alipay') return { data: order };
  const timestamp = Math.floor(Date.now() / 1000);
  return { order, prepayid: order, partnerid: 'stand-in', noncestr: randomUUID(), sign: 'stand-in', timestamp };
}
