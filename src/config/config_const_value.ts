/** Part of the name of Alipay, which texts join from this and 宝. */
export const chargeString = '支付';
