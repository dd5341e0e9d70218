import { type ChangeType, payAction } from '#/api/pay_action';
import { PagedRows } from '#/control/paged_rows';
import { CashDrawHistoryModel, Profit } from '#/model/wallet';
import { yuan } from '#/model/yuan';
import { readEach } from '#/utils/read_each';
import { expenseAmount, expenseTitle, incomeAmount, incomeTitle } from './bill_texts';

/** A row: money that came or went. */
export interface MoneyRecord {
  id: string;
  title: string;
  time: string;
  amount: string;
}

const [INCOMES, EXPENSES] = [0, 1];

/** The income of a month, or the diamonds spent in it. `month`: "2026-01". */
export class BillRows extends PagedRows<MoneyRecord> {
  /** A page has ten rows, which don't fill a long screen. */
  protected override readonly enough = 20;

  constructor(
    readonly areExpenses: boolean,
    readonly month: string,
  ) {
    super();
  }

  protected async load(start = 0) {
    const { areExpenses, month } = this;
    const answer = await payAction.goGetIncomeDetail(start, areExpenses ? EXPENSES : INCOMES, month);
    const [title, amount] = areExpenses ? [expenseTitle, expenseAmount] : [incomeTitle, incomeAmount];
    const page = answer.read(({ profits }) => {
      const items = readEach(profits, Profit).map((bill, i) => ({
        id: `${start + i}`,
        title: title(bill),
        time: bill.transTime ?? '',
        amount: amount(bill),
      }));
      return { items, next: items.length ? start + items.length : undefined };
    });
    return page ?? answer;
  }
}

const PAGE = 15;

/** The withdrawals of a wallet. */
export class WithdrawalRows extends PagedRows<MoneyRecord> {
  constructor(readonly from: ChangeType) {
    super();
  }

  protected async load(page = 0) {
    const answer = await payAction.getCashDrawHistoryList({ page, size: PAGE, packet_type: this.from });
    const title = this.from === 'coin' ? '提现到支付宝' : '提现到微信';
    if (answer.errorCode !== 0) return answer;
    const items = readEach(answer.data, CashDrawHistoryModel).map(({ createTime, num = 0 }, i) => ({
      id: `${page * PAGE + i}`,
      title,
      time: createTime,
      amount: `-${yuan(num, 0)} 元`,
    }));
    return { items, next: answer.json.has_more === 1 ? page + 1 : undefined };
  }
}
