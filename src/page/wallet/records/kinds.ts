export const TITLES = {
  billRecord: '账单明细',
  consumptionRecord: '消费记录',
  cashWithdrawalProfit: '收益提现',
  cashWithdrawalActivity: '红包提现',
};

export type RecordKind = keyof typeof TITLES;
