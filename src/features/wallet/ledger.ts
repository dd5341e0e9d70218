import { isMap } from '#/base/record';
import type { Balance } from '#/model/wallet';
import { getPaymentsInDoubt, setPaymentsInDoubt } from '#/utils/prefs/wallet';

/** A payment whose answer was lost. Whether it was made is known once the balance has been read. */
interface Doubt {
  price: number;
  /** Of the last one, where there are several: a line breaks between two gifts of a row. */
  each?: number;
  /** In milliseconds. */
  since: number;
  outcome?: 'paid' | 'unpaid' | 'unclear';
  /** What the user pays for each minute where he is, in diamonds. */
  minute?: number;
  /** The app has begun anew since then: whoever pays for the same now may want it once more. */
  isOld?: boolean;
}

type Payment = readonly [what: string, doubt: Doubt];

/** After so many milliseconds nobody means the same payment. */
const REMEMBERED = 86_400_000;
/** In so few milliseconds hardly ever another minute is paid. */
const MOMENT = 3000;

/**
 * What the user should have left, so that the balance can tell of payments without an answer whether they were made: it
 * is the only sign that the server gives. Where something else has come in or gone out meanwhile, they are unclear.
 * Those in doubt outlast the app, and so do those under way, which it may not live to see answered.
 */
export class Ledger {
  /** In diamonds, if no payment in doubt was made; nothing before the balance was read. */
  #left?: number;
  readonly #underWay = new Set<Payment>();
  /** Grows with every payment that begins or ends: a balance that was read meanwhile may contain it or not. */
  #moves = 0;
  /** By what was paid for. */
  readonly #doubts = new Map<string, Doubt>();
  /** Wallet money that was to become diamonds, without an answer, and what there was before. */
  exchange?: { yuan: number; from: 'coin' | 'gold'; before: Balance };
  /** Withdrawals without an answer: what a wallet has paid out or holds back if they were taken. */
  readonly withdrawals = new Map<string, number>();

  constructor(readonly uid?: number) {
    const { left, payments } = getPaymentsInDoubt(uid);
    const recent = Array.isArray(payments) ? payments.filter(isRecent) : [];
    for (const [what, doubt] of recent) this.#doubt(what, { ...doubt, isOld: true });
    if (recent.length && typeof left === 'number') this.#left = left;
  }

  get isKnown(): boolean {
    return this.#left !== undefined;
  }

  /** In diamonds: what payments under way are going to take. */
  get reserved(): number {
    return sum([...this.#underWay].map(([, doubt]) => doubt));
  }

  doubtAbout(what: string): Doubt | undefined {
    const doubt = this.#doubts.get(what);
    return doubt && isRecent([what, doubt]) ? doubt : undefined;
  }
  settle(what: string) {
    this.#doubts.delete(what);
    this.#keep();
  }

  /** A payment begins. The result is told how it ended. 'partly': the server has taken less, and nobody knows how much. */
  pay(what: string, price: number, minute?: number): (outcome: 'paid' | 'partly' | 'refused' | 'unknown') => void {
    const payment: Payment = [what, { price, minute, since: Date.now() }];
    this.#underWay.add(payment);
    this.#moves++;
    this.#keep();
    return (outcome) => {
      this.#underWay.delete(payment);
      this.#moves++;
      if (outcome === 'paid' && this.#left !== undefined) this.#left -= price;
      if (outcome === 'partly') this.#left = undefined;
      if (outcome === 'unknown') this.#doubt(...payment);
      this.#keep();
    };
  }

  /** Several payments for the same thing are one doubt. */
  #doubt(what: string, doubt: Doubt) {
    const price = doubt.price + (this.doubtAbout(what)?.price ?? 0);
    this.#doubts.set(what, { each: doubt.price, ...doubt, price });
  }

  /**
   * The balance is being read. The result is told what it is. False where something was paid meanwhile: whether that is
   * taken off already, nobody knows.
   */
  read(): (balance: number) => boolean {
    const moves = this.#moves;
    return (balance) => {
      if (this.#underWay.size || moves !== this.#moves) return false;
      // What seemed unpaid may only have been late.
      const open = [...this.#doubts.values()].filter(({ outcome = 'unpaid' }) => outcome === 'unpaid');
      const missing = (this.#left ?? Number.NaN) - balance;
      const isPaid = missing === sum(open) || (open.length === 1 && missing === open[0]?.each);
      const outcome = missing === 0 ? 'unpaid' : isPaid ? 'paid' : 'unclear';
      const mayBeOther = ({ isOld, minute, since }: Doubt) =>
        isOld || (!!minute && missing % minute === 0 && Date.now() - since > MOMENT);
      for (const doubt of open) doubt.outcome = outcome === 'paid' && mayBeOther(doubt) ? 'unclear' : outcome;
      this.#left = balance;
      if (this.#doubts.size) this.#keep();
      return true;
    };
  }

  #keep() {
    setPaymentsInDoubt(this.uid, { left: this.#left, payments: [...this.#doubts, ...this.#underWay] });
  }
}

const sum = (doubts: readonly Doubt[]) => doubts.reduce((all, { price }) => all + price, 0);

const isRecent = (kept: unknown): kept is Payment =>
  Array.isArray(kept) && isMap(kept[1]) && Number(kept[1].since) > Date.now() - REMEMBERED;
