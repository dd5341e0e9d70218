/** A payment whose answer was lost. Whether it was made is known once the balance has been read. */
interface Doubt {
  price: number;
  outcome?: 'paid' | 'unpaid' | 'unclear';
}

/**
 * What the user should have left, so that the balance can tell of payments without an answer whether they were made: it
 * is the only sign that the server gives. Where something else has come in or gone out meanwhile, they are unclear.
 */
export class Ledger {
  /** In diamonds, if no payment in doubt was made; nothing before the balance was read. */
  #left?: number;
  #underWay = 0;
  /** In diamonds: what payments under way are going to take. */
  reserved = 0;
  /** Grows with every payment that begins or ends: a balance that was read meanwhile may contain it or not. */
  #moves = 0;
  /** By what was paid for. */
  readonly #doubts = new Map<string, Doubt>();
  /**
   * Diamonds that wallet money was exchanged for without an answer. If they came, the user is going to have `balance` of
   * them, and the wallet no more than `left`.
   */
  exchange?: { diamonds: number; balance: number; from: 'coin' | 'gold'; left: number };
  /** Withdrawals without an answer: what a wallet has paid out or holds back if they were taken. */
  readonly withdrawals = new Map<string, number>();

  get isKnown(): boolean {
    return this.#left !== undefined;
  }

  doubtAbout(what: string): Doubt | undefined {
    return this.#doubts.get(what);
  }
  settle(what: string) {
    this.#doubts.delete(what);
  }

  /** A payment begins. The result is told how it ended. */
  pay(what: string, price: number): (outcome: 'paid' | 'refused' | 'unknown') => void {
    this.#underWay++;
    this.reserved += price;
    this.#moves++;
    return (outcome) => {
      this.#underWay--;
      this.reserved -= price;
      this.#moves++;
      if (outcome === 'paid' && this.#left !== undefined) this.#left -= price;
      const others = this.#doubts.get(what)?.price ?? 0;
      if (outcome === 'unknown') this.#doubts.set(what, { price: others + price });
    };
  }

  /** The balance is being read. The result is told what it is. */
  read(): (balance: number) => void {
    const moves = this.#moves;
    return (balance) => {
      if (this.#underWay || moves !== this.#moves) return;
      // What seemed unpaid may only have been late.
      const open = [...this.#doubts.values()].filter(({ outcome = 'unpaid' }) => outcome === 'unpaid');
      const missing = (this.#left ?? Number.NaN) - balance;
      const most = open.reduce((sum, { price }) => sum + price, 0);
      const outcome = missing === 0 ? 'unpaid' : missing === most ? 'paid' : 'unclear';
      for (const doubt of open) doubt.outcome = outcome;
      this.#left = balance;
    };
  }
}
