import type { Profit } from '#/model/wallet';
import { yuan } from '#/model/yuan';

type Named = Record<number, (who: string) => string>;

/** The titles of income, by the server's numbers. */
const INCOMES: Named = {
  1034: (who) => `收到 ${who} 的礼物`,
  1035: (who) => `嘉宾 ${who} 上麦`,
  1037: () => '钻石兑换',
  1038: () => '邀请活动奖励',
  1039: (who) => `${who} 加好友礼物`,
  1040: (who) => `${who} 加入群聊`,
  1041: (who) => `专属房 嘉宾 ${who} 上麦`,
  1042: () => '收益补贴活动奖励',
  1045: () => '恋爱基金活动奖励',
  1047: () => '国庆活动奖励',
  1048: () => '徒弟贡献收益',
  1049: () => '时长补贴',
  1050: () => '王牌等级直播补贴',
  1053: () => '群组收礼',
  1054: () => '私聊收礼',
};

/** The titles of expenses, by the server's numbers. */
const EXPENSES: Named = {
  1034: () => '直播间赠送礼物',
  1035: (who) => `在 ${who} 房间上麦`,
  1039: (who) => `添加 ${who} 好友`,
  1040: (who) => `加入 ${who} 群组`,
  1041: (who) => `在 ${who} 专属房间上麦`,
  1053: () => '群组赠送礼物',
  1054: () => '私聊赠送礼物',
  1058: () => '寻宝小圆',
};
const WHEEL = 1056;
const DIAMONDS_A_TURN = 20;

export function incomeTitle({ sourceType = 0, sourceTitle, fromName = '' }: Profit): string {
  return INCOMES[sourceType]?.(fromName) ?? (sourceTitle || '活动奖励');
}

export function expenseTitle({ sourceType = 0, sourceTitle, fromName = '', toNum = 0 }: Profit): string {
  if (sourceTitle) return sourceTitle;
  if (sourceType === WHEEL) return `甜蜜转盘${Math.ceil(Math.abs(toNum) / DIAMONDS_A_TURN)}次`;
  return EXPENSES[sourceType]?.(fromName) ?? '';
}

export function incomeAmount({ toNum = 0, toMoneyKind }: Profit): string {
  const plus = toNum > 0 ? '+' : '';
  if (toMoneyKind === 'coin' || toMoneyKind === 'gold') return `${plus}${yuan(toNum)}元`;
  return plus && `+${toNum}${toMoneyKind === 'diamond' ? '钻石' : ''}`;
}

export const expenseAmount = ({ toNum = 0 }: Profit) => `${toNum > 0 ? '+' : ''}${toNum} 钻石`;
