/** The server's codes for refusing the mic. */
export const MicRefusal = { noMoney: 812, noPhone: 908, isMatchmaker: 1054, noRealName: 1204 } as const;

export const REAL_NAME_FIRST = '根据相关法规要求，直播需要实名认证，平台保证信息严格保密。实名认证后，才可以上麦哦';
export const PHONE_FIRST = '根据相关法规要求，直播需要绑定手机号，平台保证信息严格保密。绑定手机号后，才可以上麦哦';
