import { keyValues } from '#/platform/storage/key_value';
import { askVendor } from './ask_vendor';
import { standIns } from './vendors';

interface Product {
  id: string;
}

export interface Purchase {
  purchaseId: string;
  productId: string;
  /** The text given to `buy`. The store may have lost it. */
  userName: string;
  status: 'pending' | 'purchased' | 'error';
  /** What the server checks. */
  receipt: string;
  /** Code 2: the user cancelled. */
  error?: { code: number; domain: string; userInfo?: Record<string, string> };
}

const listeners = new Set<(purchases: Purchase[]) => void>();
const unfinished = (): Purchase[] => JSON.parse(keyValues.get('store/unfinished') ?? '[]');
const keep = (purchases: Purchase[]) => keyValues.set('store/unfinished', JSON.stringify(purchases));

function tell(purchase: Purchase) {
  for (const listener of [...listeners]) listener([purchase]);
}

/** The App Store. At every start it reports the purchases that the app hasn't completed. */
export const store = {
  isAvailable: async () => standIns,
  products: async (ids: string[]): Promise<Product[]> => (standIns ? ids.map((id) => ({ id })) : []),

  /** The result unregisters the listener. */
  onPurchases(listener: (purchases: Purchase[]) => void): () => void {
    listeners.add(listener);
    const left = unfinished();
    if (left.length) listener(left);
    return () => void listeners.delete(listener);
  },

  /** Gives whether the store took the request. The purchase itself is reported to `onPurchases`. */
  async buy({ id }: Product, userName: string): Promise<boolean> {
    if (!standIns) return false;
    const purchase = { purchaseId: String(Date.now()), productId: id, userName, receipt: '' };
    tell({ ...purchase, status: 'pending' });
    void askVendor<{ receipt: string }>('apple', 'buy', { product: id, user: userName }).then((answer) => {
      if (!answer) return tell({ ...purchase, status: 'error', error: { code: 2, domain: 'SKErrorDomain' } });
      const bought: Purchase = { ...purchase, status: 'purchased', receipt: answer.receipt };
      keep([...unfinished(), bought]);
      tell(bought);
    });
    return true;
  },

  async complete(id: string) {
    keep(unfinished().filter(({ purchaseId }) => purchaseId !== id));
  },
};
