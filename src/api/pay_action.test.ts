import { expectRequests, me } from './expect_requests';
import { payAction } from './pay_action';

const sid = me.session;

expectRequests({
  loggedIn: [
    [() => payAction.doGetPaymentInfoNotice(), 'GET /api/payment/pay_notice?sid=my-session'],
    [
      () => payAction.createVipOrder(3, 'weChat', true, 'svip'),
      'POST /api/user/vip/renew/prepay',
      { charge_id: 3, channel: 0, manner: 'weixin', type: 'svip', auto_renew: 1, sid },
    ],
    [
      () => payAction.createNobleOrder(4, 41, 'aliPay'),
      'POST /api/noble/create_order?sid=my-session',
      { noble_id: 4, charge_id: 41, manner: 'alipay' },
    ],
    [() => payAction.getNoblePaymentInfo(4), 'GET /api/noble/pay_info?sid=my-session&noble_id=4'],
    [
      () => payAction.createLuckyBagOrder(9),
      'POST /api/user/activity/luckybag/create_order?sid=my-session',
      { bag_id: 9, manner: 'weixin' },
    ],
    [
      () => payAction.doCreateNewUserIntroduceGiftBagOrder(),
      'POST /api/user/activity/newusergiftbag/create_order',
      { sid, manner: 'weixin' },
    ],
    [
      () => payAction.goGetIncomeDetail(10, 0),
      'GET /api/user/account/profits?sid=my-session&start=10&count=10&optype=0',
    ],
    [
      () => payAction.doExchangeDiamond(75, 'gold'),
      'GET /api/payment/exchangetodiamond?sid=my-session&num=75&change_type=1',
    ],
    [
      () => payAction.applyWithdraw(250, 'coin'),
      'GET /api/payment/applywithdraw?sid=my-session&applycost=250&moneykind=coin&platform=0&source_type=0',
    ],
    [
      () => payAction.getCashDrawHistoryList({ page: 1, size: 15, packet_type: 'coin' }),
      'POST /api/payment/query_apply_record',
      { page: 1, size: 15, packet_type: 'coin', sid },
    ],
    [
      () => payAction.doBindZFB('anna@mail.cn'),
      'POST /api/user/profile/bindzfb',
      { sid, account: 'anna@mail.cn', optype: 'bind' },
    ],
    [() => payAction.bindWechatOpenId(), 'POST /api/user/account/wx_bind_openid', { btype: 1001, code: '' }],
    [
      () => payAction.sendRedPacket('l1', 100, 3),
      'POST /api/room/send/red_packet',
      { sid, live_id: 'l1', p_gold: 100, p_num: 3, p_type: 'seven' },
    ],
  ],
});
