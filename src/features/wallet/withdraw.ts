import { ApiResponse } from '#/api/api_common';
import { type ChangeType, payAction } from '#/api/pay_action';
import { Act } from '#/control/act';
import { Currency } from '#/model/wallet';
import { unitsOf } from '#/model/yuan';
import { payAdapter } from './pay_adapter';

/** Earnings are paid out to Alipay, what activities brought to WeChat. */
const WAYS = { coin: ['zfb', 0], gold: ['weChat', 1] } as const;

/**
 * Withdraws so many yuan of a wallet. `known`: its present state. If no answer comes the wallet tells whether it was done,
 * at once or before the next try.
 */
export const withdraw = new Act(
  async (from: ChangeType, yuan: number, known: Currency) => {
    const told = payAdapter.withdrawals.has(from) && (await settle(from));
    if (told) return told;
    const [platform, source] = WAYS[from];
    const answer = await payAction.applyWithdraw(unitsOf(yuan), from, platform, source);
    if (!answer.isUnknown) return answer;
    payAdapter.withdrawals.set(from, taken(known) + unitsOf(yuan));
    return (await settle(from)) ?? new ApiResponse(-1);
  },
  { to: (from) => from },
);

/** Nothing where the last withdrawal wasn't accepted. */
async function settle(from: ChangeType): Promise<ApiResponse | undefined> {
  const answer = await payAdapter.getPacketInfo(from);
  const now = answer.read((data) => Currency.fromJson(data));
  if (!now) return new ApiResponse(-1, '网络异常，暂时无法确认是否已提现，请稍后再试');
  const expected = payAdapter.withdrawals.get(from) ?? Number.POSITIVE_INFINITY;
  payAdapter.withdrawals.delete(from);
  if (taken(now) >= expected) return new ApiResponse(0);
}

const taken = ({ coldNum, withdralNum }: Currency) => coldNum + withdralNum;
