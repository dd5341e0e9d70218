/*
 * Sets up withdrawals, bindings, reports, restrictions and greetings as stories, which `tellEach`
 * receives together at the end. Each story first prepares the sandbox world, often by writing
 * straight into it, and starts the app's own controllers on top. It then returns `act`, which does
 * the deed through the app and reports whether it succeeded, and `outcome`, which reads the state
 * afterwards. Many outcomes put the server's record beside the app's copy, so a difference between
 * the two shows. What a story must remember between tries lives in variables outside `act`.
 */
import { vi } from 'vitest';
import { nav, type Route } from '#/base/navigation';
import { greetForPay, ProposedPeople } from '#/features/greetings/proposed_people';
import { HotPushCards } from '#/features/hot_push/hot_push_cards';
import { showProhibitAccountNotNormalTipDialog } from '#/features/login/suspend_dialogs';
import { thisLogin } from '#/features/login/this_login';
import * as wechatLogin from '#/features/login/wechat_login';
import { sendRedPacket } from '#/features/red_packets/send_red_packet';
import { ReportForm } from '#/features/report/report_form';
import { CallTogether } from '#/features/share/call_together';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { ReportModel } from '#/model/report';
import { RoomInfo } from '#/model/room';
import { ProhibitModel } from '#/model/suspend';
import { UserInfo } from '#/model/user';
import { CloseFriendRows } from '#/page/friends/friend_rows';
import { sign } from '#/page/wallet/partner_agreement';
import { ActivityState } from '#/page/wallet/red_bags/activity_state';
import * as alipay from '#/page/wallet/red_bags/bind_alipay';
import { ProfitState } from '#/page/wallet/red_bags/profit_state';
import * as dialogs from '#/utils/dialog_util';
import { world } from './test_services';
import { appear, enter, heard, reading, type Stories, tellEach, wait } from './test_stories';
import { auctionOf } from './world/auctions';
import type { Person } from './world/person';
import { roomRecord } from './world/records';
import { adminsOf } from './world/room_order';

// What people do with their earnings and about each other: once, and in the end it holds.

const diamonds = ({ id }: Person) => [world.money.of(id, 'diamond').num, payAdapter.balance?.diamond.num];

/**
 * Shared by both kinds of earnings. The caller prepares the account and passes the wallet with its
 * own `outcome`; `begin` is paired here with an `end` at the close of the login, so callers must
 * not begin the wallet themselves.
 */
async function paysOut(me: Person, wallet: ProfitState | ActivityState, outcome: () => unknown) {
  wallet.begin();
  thisLogin().atClose(() => wallet.end());
  thisLogin().every(500, () => world.withdrawals.payOut(me.id)); // or the server would refuse a second time
  await wait(2);
  // Made once, outside `act`, so that repeated tries use the same reader.
  const hasRead = reading();
  return {
    async act() {
      await wallet.withdrawal.run();
      return hasRead('提现成功');
    },
    outcome,
  };
}

const stories: Stories = {
  async 'a woman who has earnings paid out'(me) {
    // The payout account is put straight into the world, because binding one is a story of its
    // own.
    world.withdrawals.accounts.set(me.id, 'su@nian.cn');
    const wallet = new ProfitState();
    return paysOut(me, wallet, () => [world.money.of(me.id, 'coin'), wallet.balance?.packet.num]);
  },
  async 'what activities have brought'(me) {
    // Face check, authorization and 2500 gold are all put in place beforehand, so that the story
    // is about the payout alone.
    me.face_info = { reality: 1 };
    world.withdrawals.authorized.add(me.id);
    world.money.earn(me.id, 'gold', 2500, '红包雨');
    const wallet = new ActivityState();
    return paysOut(me, wallet, () => [world.money.of(me.id, 'gold'), wallet.balance?.packet.num]);
  },
  async 'an account at Alipay'(me) {
    const wallet = new ProfitState().begin();
    thisLogin().atClose(() => wallet.end());
    await wait(2);
    // A function, not a value: the condition has to be read afresh after each try.
    const isBound = () => wallet.conditions[1]?.isMet;
    let bind: Parameters<typeof alipay.showBindAlipay>[0]['bind'] | undefined;
    vi.spyOn(alipay, 'showBindAlipay').mockImplementation(async (props) => {
      bind = props.bind;
      return undefined as never;
    });
    return {
      async act() {
        await wallet.conditions[1]?.meet();
        // An account that is already bound counts as success and is not bound again. If no dialog
        // has been asked for, `bind` is undefined and the try counts as failed.
        return isBound() || bind?.('su@nian.cn');
      },
      outcome: () => [world.withdrawals.accounts.get(me.id), isBound()],
    };
  },
  async 'an account at WeChat'(me) {
    const wallet = new ActivityState().begin();
    thisLogin().atClose(() => wallet.end());
    await wait(2);
    // WeChat itself is never asked: the proof comes from the world's vendors, the same world that
    // the outcome is read from.
    vi.spyOn(wechatLogin, 'askWechat').mockImplementation(async () => world.vendors.prove('wechat'));
    const isBound = () => wallet.conditions[1]?.isMet;
    return {
      async act() {
        // Once the condition is met, a further try asks for nothing and only confirms it.
        if (!isBound()) await wallet.conditions[1]?.meet();
        return isBound();
      },
      outcome: () => world.withdrawals.authorized.has(me.id),
    };
  },
  'an agreement that she signs before she is paid out'(me) {
    me.role = 1;
    return {
      // Without an answer the optional chain gives undefined, which is not 0, so the try counts as
      // failed.
      act: async () => (await sign.run())?.errorCode === 0,
      outcome: () => world.rewards.contracts.has(me.id),
    };
  },
  async 'a red packet'(me, other) {
    const { place, room } = await enter(me, other, 'LIVE');
    world.rooms.sit(place, other);
    let onMic = 0; // somebody else has come before he tries again
    return {
      // The increment comes before the call: the first try passes 1, the second 2.
      act: async () => (await sendRedPacket.run(room, 50, ++onMic))?.errorCode === 0,
      outcome: () => diamonds(me),
    };
  },
  'a restriction that he has lifted'(me) {
    // The 200 diamonds stand here and again in the model given to the dialog; change both
    // together.
    world.accounts.locks.set(me.id, { reason: '直播违规', deduct_diamond: 200 } as never);
    vi.spyOn(dialogs, 'showQuestion').mockResolvedValue(true);
    const hasRead = reading();
    return {
      async act() {
        await showProhibitAccountNotNormalTipDialog(ProhibitModel.fromJson({ deduct_diamond: 200 }));
        // Two texts are accepted: that the restriction has been lifted, and that the account is
        // not restricted. The second fits a try that comes after the lock has already gone.
        return hasRead('您已成功解封', '账号没有被封禁');
      },
      outcome: () => [world.accounts.locks.has(me.id), ...diamonds(me)],
    };
  },
  async 'a card that pushes her room'(me) {
    me.role = 1;
    // She is passed as both visitor and host, so the room is her own.
    const { room } = await enter(me, me, 'LIVE');
    const cards = new HotPushCards(room).begin();
    thisLogin().atClose(() => cards.end());
    await wait(2);
    // Chosen before the first try, so that a repeated try means the same card and does not use up
    // the next one.
    const [card] = cards.rows;
    return {
      async act() {
        if (card) await cards.use.run(card);
        // Success is judged by the list: the chosen card must no longer be in it.
        return !cards.rows.some(({ id }) => id === card?.id);
      },
      outcome: () => [world.cards.hotCards(me.id).length, cards.rows.length],
    };
  },
  async 'a close friend who is one no more'(me, other) {
    // The friendship is recorded from both sides, one call for each direction.
    world.closeFriends.set(me.id, other.id);
    world.closeFriends.set(other.id, me.id);
    const friends = new CloseFriendRows().begin();
    thisLogin().atClose(() => friends.end());
    await wait(2);
    const [friend] = friends.rows;
    const hasRead = reading();
    return {
      async act() {
        // The route offers nothing but an empty `close`, so the removal may rely on no other part
        // of it.
        if (friend) await friends.removing.run(friend, { close() {} } as unknown as Route);
        return hasRead('删除密友成功');
      },
      outcome: () => [world.closeFriends.has(me.id, other.id), friends.rows.length, heard],
    };
  },
  'somebody whom he reports and blocks'(me, other) {
    const about = { scenes: '', showAmountInput: false, isFullPage: true };
    const reportModel = new ReportModel({ toUid: other.id, content: '骚扰', reportScene: 2 });
    const form = new ReportForm({ ...about, userInfo: new UserInfo({ id: other.id }), reportModel }, nav.current);
    const hasRead = reading();
    return {
      async act() {
        await form.submitting.run();
        return hasRead('感谢您的反馈');
      },
      outcome: () => [world.reports.some(({ from }) => from === me.id), world.blocks.has(me.id, other.id)],
    };
  },
  async 'a guest whom she takes off the mic'(me, other) {
    me.role = 1;
    const { place, room } = await enter(me, me, 'LIVE');
    world.rooms.sit(place, other);
    await appear(place, other, 1);
    await wait(1);
    // A second device of the guest, with `send` and `close` that do nothing. The outcome joins
    // with it to read the room's messages as the guest would get them.
    const phone = { user: other.id, id: 'another phone', send() {}, close() {} };
    return {
      async act() {
        // The seat is looked up on each try. If the guest has already left it, there is nobody to
        // remove and the try succeeds at once.
        const seat = room.checkUserOnLive(other.id);
        if (seat) await room.moderation.kickUserOffLive(seat);
        return !room.checkUserOnLive(other.id);
      },
      outcome: () => world.messages.join(phone, place.id, 50)?.some(({ content }) => content.includes('stream_id')),
    };
  },
  'followers whom he calls to his room'(me) {
    const place = world.rooms.open(me.id, 'ROOMPLAY', {});
    const calls = new CallTogether(RoomInfo.fromJson(roomRecord(world, place, me)), () => {}).begin();
    thisLogin().atClose(() => calls.end());
    const hasRead = reading();
    return {
      async act() {
        await wait(1);
        calls.call();
        await wait(1);
        // Either sign is enough: the notice of success, or a progress that has fallen below 1.
        return hasRead('召集成功') || calls.progress < 1;
      },
      outcome: () => auctionOf(place).calls.length,
    };
  },
  async 'a manager of his room'(me, other) {
    const { place, room } = await enter(me, me, 'ROOMCHAT');
    const isManager = () => room.chatRoom?.checkUserIsManager(other.id);
    return {
      async act() {
        // A repeated try appoints nobody if the room already lists the other as a manager.
        if (!isManager()) await room.chatRoom?.managers.appointing.run(new UserInfo({ id: other.id }));
        return isManager();
      },
      outcome: () => [adminsOf(place).has(other.id), isManager()],
    };
  },
  'a woman who greets for pay'(me, other) {
    me.role = 1;
    return {
      act: () => greetForPay(new UserInfo({ id: other.id, gender: other.gender })),
      outcome: () => heard.length,
    };
  },
  async 'a woman who greets all'(me) {
    me.role = 1;
    const people = new ProposedPeople().begin();
    thisLogin().atClose(() => people.end());
    await wait(2);
    const hasRead = reading();
    return {
      async act() {
        await people.greetingAll.run();
        return hasRead('搭讪成功');
      },
      outcome() {
        const greeted = people.rows.filter(({ isSayHi }) => isSayHi);
        // Three numbers: what is left, how many rows are marked as greeted, and how many of those
        // have a letter in the world. The last two agree only if each marked row is backed by a
        // letter.
        return [people.left, greeted.length, greeted.filter(({ id }) => world.letters.has(me.id, id)).length];
      },
    };
  },
};

tellEach(stories, { withTroubles: true });
