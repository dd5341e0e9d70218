import { ApplePayModel, type ApplePayOrderModel } from '#/model/payment';
import type { SqlValue } from '#/platform/storage/database';
import { openTables } from '#/platform/storage/tables';
import { userId } from '#/utils/prefs/pref';

/** A table in a file of its own. Reading and deleting concern only the logged-in user's rows. All columns are texts. */
function ownRows<C extends string>(table: string, ...columns: C[]) {
  const typed = columns.map((column) => `${column} TEXT`).join(', ');
  const schema = { tables: [`create table if not exists ${table} (${typed})`], version: 1, steps: [] };
  const open = () => openTables(`${table}.db`, schema);
  const owner = () => String(userId() ?? '');

  return {
    async all(): Promise<Record<C, SqlValue>[]> {
      return owner() ? (await open()).query(`SELECT ${columns} FROM ${table} WHERE userId = ?`, [owner()]) : [];
    },
    async insert(row: { readonly [K in C]?: string }): Promise<number> {
      const places = columns.map(() => '?');
      const values = columns.map((column) => row[column] ?? null);
      return (await (await open()).execute(`INSERT INTO ${table} (${columns}) VALUES (${places})`, values)).lastId;
    },
    async delete(column: C, value: string): Promise<number> {
      const statement = `DELETE FROM ${table} WHERE userId = ? AND ${column} = ?`;
      return (await (await open()).execute(statement, [owner(), value])).changes;
    },
  };
}

const receipts = ownRows('AppPayTable', 'userId', 'transitionId', 'orderId', 'serverVerificationData');
const orders = ownRows('AppPayOrderTable', 'userId', 'productId', 'orderId');

/** Orders whose purchase the store of an iPhone has begun. */
export const ApplePayOrderDataBase = {
  insert: (order: ApplePayOrderModel) => orders.insert(order),
  /** Those of a product, the newest last. */
  async query(productId: string): Promise<string[]> {
    return (await orders.all()).filter((order) => order.productId === productId).map(({ orderId }) => String(orderId));
  },
  deleteByOrderId: (orderId: string) => orders.delete('orderId', orderId),
};

/**
 * Receipts of purchases that were paid. Each is stored before the server is asked to verify it, and deleted when the
 * server has accepted it. What remains after a crash or a lost answer is sent again at the next start.
 */
export const ApplePayDataBase = {
  async insert(receipt: ApplePayModel): Promise<number> {
    if (receipt.transitionId) await ApplePayDataBase.delete(receipt.transitionId);
    return receipts.insert(receipt);
  },
  delete: (transitionId: string) => receipts.delete('transitionId', transitionId),

  /** Receipts without a number or content can't be verified: they are left out, and their orders deleted. */
  async query(): Promise<ApplePayModel[]> {
    const all = (await receipts.all()).map((row) => ApplePayModel.fromJson(row));
    const isWhole = ({ transitionId, serverVerificationData }: ApplePayModel) => transitionId && serverVerificationData;
    for (const { orderId } of all.filter((receipt) => !isWhole(receipt)))
      if (orderId) await ApplePayOrderDataBase.deleteByOrderId(orderId);
    return all.filter(isWhole);
  },
};
