import { vi } from 'vitest';
import { nav, type Route } from '#/base/navigation';
import { greetForPay, ProposedPeople } from '#/features/greetings/proposed_people';
import { HotPushCards } from '#/features/hot_push/hot_push_cards';
import { showProhibitAccountNotNormalTipDialog } from '#/features/login/suspend_dialogs';
import { thisLogin } from '#/features/login/this_login';
import { sendRedPacket } from '#/features/red_packets/send_red_packet';
import { ReportForm } from '#/features/report/report_form';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { ReportModel } from '#/model/report';
import { ProhibitModel } from '#/model/suspend';
import { UserInfo } from '#/model/user';
import { CloseFriendRows } from '#/page/friends/friend_rows';
import { ProfitState } from '#/page/wallet/red_bags/profit_state';
import * as dialogs from '#/utils/dialog_util';
import * as toasts from '#/utils/toast/toast_util';
import { world } from './test_services';
import { appear, enter, heard, type Stories, tellEach, wait } from './test_stories';
import type { Person } from './world/person';
import { adminsOf } from './world/room_order';

// What people do with their earnings and about each other: once, and in the end it holds.

const diamonds = ({ id }: Person) => [world.money.of(id, 'diamond').num, payAdapter.balance?.diamond.num];

/** Tells whether he has read one of these words since now. */
function reading() {
  const { calls } = vi.mocked(toasts.showToastWidget).mock;
  const before = calls.length;
  return (...words: string[]) => calls.slice(before).some(([said]) => words.includes(String(said)));
}

const stories: Stories = {
  async 'a woman who has earnings paid out'(me) {
    world.withdrawals.accounts.set(me.id, 'su@nian.cn');
    const wallet = new ProfitState().begin();
    thisLogin().atClose(() => wallet.end());
    thisLogin().every(500, () => world.withdrawals.payOut(me.id)); // or the server would refuse a second time
    await wait(2);
    const hasRead = reading();
    return {
      async act() {
        await wallet.withdrawal.run();
        return hasRead('提现成功');
      },
      outcome: () => [world.money.of(me.id, 'coin'), wallet.balance?.packet.num],
    };
  },
  async 'a red packet'(me, other) {
    const { place, room } = await enter(me, other, 'LIVE');
    world.rooms.sit(place, other);
    return {
      act: async () => (await sendRedPacket.run(room, 50, 1))?.errorCode === 0,
      outcome: () => diamonds(me),
    };
  },
  'a restriction that he has lifted'(me) {
    world.accounts.locks.set(me.id, { reason: '直播违规', deduct_diamond: 200 } as never);
    vi.spyOn(dialogs, 'showQuestion').mockResolvedValue(true);
    const hasRead = reading();
    return {
      async act() {
        await showProhibitAccountNotNormalTipDialog(ProhibitModel.fromJson({ deduct_diamond: 200 }));
        return hasRead('您已成功解封', '账号没有被封禁');
      },
      outcome: () => [world.accounts.locks.has(me.id), ...diamonds(me)],
    };
  },
  async 'a card that pushes her room'(me) {
    me.role = 1;
    const { room } = await enter(me, me, 'LIVE');
    const cards = new HotPushCards(room).begin();
    thisLogin().atClose(() => cards.end());
    await wait(2);
    const [card] = cards.rows;
    return {
      async act() {
        if (card) await cards.use.run(card);
        return !cards.rows.some(({ id }) => id === card?.id);
      },
      outcome: () => [world.cards.hotCards(me.id).length, cards.rows.length],
    };
  },
  async 'a close friend who is one no more'(me, other) {
    world.closeFriends.set(me.id, other.id);
    world.closeFriends.set(other.id, me.id);
    const friends = new CloseFriendRows().begin();
    thisLogin().atClose(() => friends.end());
    await wait(2);
    const [friend] = friends.rows;
    const hasRead = reading();
    return {
      async act() {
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
    world.rooms.enter(place, other.id);
    await appear(place, other, 2);
    await wait(1);
    const phone = { user: other.id, id: 'another phone', send() {}, close() {} };
    return {
      async act() {
        const seat = room.checkUserOnLive(other.id);
        if (seat) await room.moderation.kickUserOffLive(seat);
        return !room.checkUserOnLive(other.id);
      },
      outcome: () => world.messages.join(phone, place.id, 50)?.some(({ content }) => content.includes('stream_id')),
    };
  },
  async 'a manager of his room'(me, other) {
    const { place, room } = await enter(me, me, 'ROOMCHAT');
    const isManager = () => room.chatRoom?.checkUserIsManager(other.id);
    return {
      async act() {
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
        return [people.left, greeted.length, greeted.filter(({ id }) => world.letters.has(me.id, id)).length];
      },
    };
  },
};

tellEach(stories, { withTroubles: true });
