export const TITLES = {
  billRecord: '账单明细',
  consumptionRecord: '消费记录',
  cashWithdrawalProfit: '收益提现',
  cashWithdrawalActivity: '红包提现',
};

export type RecordKind = keyof typeof TITLES;

/** By its name in a route; any other name means the last one. */
export const recordKindOf = (name: string): RecordKind =>
  Object.hasOwn(TITLES, name) ? (name as RecordKind) : 'cashWithdrawalActivity';
