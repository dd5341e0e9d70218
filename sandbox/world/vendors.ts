import { randomUUID } from 'node:crypto';
import { refuse } from '../refusal';

interface Order {
  title: string;
  /** In fen. */
  price: number;
  deliver: () => void;
  paid: boolean;
}

/** The accounts and orders of WeChat, Alipay and the others. */
export class Vendors {
  readonly #accounts = new Map<string, string>();
  readonly #orders = new Map<string, Order>();
  readonly #redeemed = new Set<string>();

  /** A code that proves an account and can be used once. */
  prove(account: string): string {
    const code = randomUUID();
    this.#accounts.set(code, account);
    return code;
  }

  accountOf(code: string): string {
    const account = this.ownerOf(code);
    this.#accounts.delete(code);
    return account;
  }

  /** The same for an id that stays valid. */
  ownerOf(unionId: string): string {
    const account = this.#accounts.get(unionId);
    if (!account) throw refuse(2001, '授权已失效，请重试');
    return account;
  }

  /** Gives what the app hands to the vendor. `deliver` runs when it is paid. */
  order(title: string, price: number, deliver: () => void): string {
    const id = randomUUID().replaceAll('-', '');
    this.#orders.set(id, { title, price, deliver, paid: false });
    return id;
  }

  look(id: string): Readonly<Order> | undefined {
    return this.#orders.get(id);
  }

  pay(id: string) {
    const order = this.#orders.get(id);
    if (!order || order.paid) throw refuse(400, '订单不存在或已支付');
    order.paid = true;
    order.deliver();
  }

  /** The store's receipt pays an order, once. */
  redeem(receipt: string, id: string) {
    if (this.#redeemed.has(receipt)) throw refuse(21100, '凭证已使用');
    if (!this.#accounts.has(receipt)) throw refuse(21003, '凭证无效');
    this.pay(id);
    this.#accounts.delete(receipt);
    this.#redeemed.add(receipt);
  }
}
