import { expect, vi } from 'vitest';
import { friendAction } from '#/api/friend_action';
import { TaskAction } from '#/api/task_center_action';
import { userAction } from '#/api/user_action';
import { registry } from '#/base/controller';
import { nav, type Route } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import * as bottomPop from '#/components/dialog/bottom_pop';
import * as confirmDialog from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RandomCustomMessage } from '#/control/message/custom_message';
import * as pages from '#/features/gifts/bag/gift_bag_success';
import { giveDrawing } from '#/features/gifts/give_drawing';
import { giveInRoom } from '#/features/gifts/give_in_room';
import { GiftWrapState } from '#/features/gifts/wall/gift_wrap_state';
import { thisLogin } from '#/features/login/this_login';
import { commentRemovals } from '#/features/moments/comment_acts';
import { publishing } from '#/features/moments/comment_composer';
import { offerToDelete } from '#/features/moments/remove_moment';
import { buyMembership } from '#/features/private_vip/membership_offer';
import { RainOffer, takePart } from '#/features/red_envelopes/rain_offer';
import { offerFriendship } from '#/features/room/add_friend';
import type { RoomController } from '#/features/room/room_controller';
import { claimReward } from '#/features/tasks/sign_in/sign_in_seven';
import { FreeMicCards } from '#/features/user_card/free_mic_cards';
import type { UserCard } from '#/features/user_card/user_card';
import { buyNobility } from '#/features/vip/nobility/noble_offer';
import { buyVip } from '#/features/vip/vip_pay_state';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { buyDiamonds } from '#/features/wallet/buy_diamonds';
import { exchangeDiamonds } from '#/features/wallet/exchange_diamonds';
import { BalanceController, payAdapter } from '#/features/wallet/pay_adapter';
import { PayAppleAdapter } from '#/features/wallet/pay_apple_adapter';
import { userCharge } from '#/features/wallet/user_charge';
import { WexlinkManager } from '#/features/wechat/wexlink_manager';
import { CommentInfo } from '#/model/comment';
import { Dadavav } from '#/model/dadavav';
import { GiftWallOpenType, RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { Group } from '#/model/group';
import { DynamicInfo } from '#/model/moment';
import { ChargeItem } from '#/model/payment';
import { UserInfo } from '#/model/user';
import { CornerUser } from '#/model/user_base';
import { VipChargeModel } from '#/model/vip';
import { ClubEditorState } from '#/page/clubs/editor/club_editor_state';
import { Applications, Decision } from '#/page/clubs/members/applications';
import { CardEditor } from '#/page/marriage_cards/editor/editor_state';
import { PageDeck } from '#/page/marriage_cards/page_deck';
import { TabDeck } from '#/page/marriage_cards/tab_deck';
import { PublishState } from '#/page/moments/publish_state';
import * as host from '#/platform/host';
import * as pictures from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import * as vendors from '#/platform/vendor/ask_vendor';
import * as dialogs from '#/utils/dialog_util';
import { world } from './test_services';
import { enter, heard, networks, type Stories, tellEach, wait } from './test_stories';
import type { Club } from './world/clubs';
import type { Person } from './world/person';
import * as people from './world/person';
import { momentRecord } from './world/records';
import type { Room } from './world/rooms';

// What people pay for, claim and publish: once, whatever their connection does, and in the end they have it.

const diamonds = ({ id }: Person) => [world.money.of(id, 'diamond').num, payAdapter.balance?.diamond.num];

/** The highest rank. */
const KING = 32;

/** He listens in her room. */
async function visit(me: Person, other: Person) {
  const { place, room } = await enter(me, other, 'LIVE');
  const creator = new UserInfo({ id: other.id });
  const rose = (tab: Tab) => room.gifts.wall.listOf(tab).find(({ name }) => name === '玫瑰');
  const give = async (tab: Tab) => {
    const gift = rose(tab);
    return !!gift && (await giveInRoom(room, [creator], gift, { tab })) === 'given';
  };
  /** Of how many gifts the room has heard. */
  const seen = () => {
    const device = { user: other.id, id: 'another phone', send() {}, close() {} };
    const said = world.messages.join(device, place.id, 50) ?? [];
    return said.filter(({ content }) => content.includes('gift_count')).length;
  };
  return { room, rose, give, seen };
}

const gift = (tab: Tab) => async (me: Person, other: Person) => {
  const { room, give, seen } = await visit(me, other);
  const held = () => [
    world.backpacks.of(me.id).map(({ num }) => num),
    room.gifts.wall.pack.gifts.map(({ giftNum }) => giftNum),
  ];
  return { act: () => give(tab), outcome: () => [seen(), ...diamonds(me), ...held()] };
};

/** For her and a guest of hers. */
const present =
  (give: (room: RoomController, to: UserInfo[]) => Promise<unknown>) => async (me: Person, other: Person) => {
    const { room } = await visit(me, other);
    const guest = world.settle('客人', 2);
    world.rooms.enter(world.rooms.with(other.id) as Room, guest.id);
    const to = [other, guest].map(({ id }) => new UserInfo({ id }));
    return { act: () => give(room, to), outcome: () => diamonds(me) };
  };

/** `pay`: what the vendor does once the user agrees. No vendor can be reached without a network. */
function purchase(order: () => Promise<unknown>, outcome: () => unknown, pay = payOrder) {
  thisLogin().own(registry.put(new BalanceController()));
  vi.spyOn(Dadavav.instance.sources, 'currentUser').mockImplementation((session, source = '') =>
    userAction.doGetCurrentUserInfo(session, source),
  );
  let isPaid = false;
  vi.spyOn(vendors, 'askVendor').mockImplementation(async (_vendor, _page, { order = '' } = {}) => {
    await wait(1);
    if (!networks.own.isUp) return;
    isPaid = true;
    return pay(order) as never;
  });
  const act = async () => {
    await order();
    await wait(2);
    return isPaid;
  };
  return { act, outcome };
}
/** The vendor tells the server of it a little later than the phone. */
function payOrder(order: string): object {
  setTimeout(() => world.vendors.pay(order), 3000);
  return {};
}
WexlinkManager.registerWexlink();

const likeCard = (Deck: typeof PageDeck | typeof TabDeck) => async (me: Person) => {
  world.marriageCards.publish(me.id, { pictures: 'a', aboutMe: '', aboutYou: '' }, false);
  const deck = new Deck().begin();
  thisLogin().atClose(() => deck.end());
  await wait(3);
  const [card] = deck.cards;
  const id = card?.user.id ?? 0;
  return {
    async act() {
      if (card && deck instanceof PageDeck) void deck.swiping.run(card, true);
      else deck.press('like');
      await wait(0.4);
      return card && !deck.cards.includes(card);
    },
    outcome: () => [world.marriageCards.hasSwiped(me.id, id), world.likes.has(me.id, id)],
  };
};

/** An open page, and so many photos in the gallery. */
async function write(name: string, count: number) {
  const photos = Array.from({ length: count }, (_, i) => ({ path: `/cache/${i}.jpg`, width: 4, height: 3 }));
  for (const { path } of photos) await files.write(path, path);
  vi.spyOn(pictures, 'compress').mockImplementation(async (photo) => photo);
  vi.spyOn(pictures, 'pickFromGallery').mockResolvedValue(photos as never);
  void pushBare(name);
  return nav.stack.at(-1) as Route;
}

const stories: Stories = {
  'a gift in a room': gift(Tab.normal),
  'a gift out of the backpack': gift(Tab.bag),
  'a lucky box for two': present(async (room, to) => {
    const box = room.gifts.wall.listOf(Tab.normal).find(({ luckyGift }) => luckyGift);
    return box && (await giveInRoom(room, to, box)) === 'given';
  }),
  'a drawing for two': present((room, to) => {
    const points = room.gifts.wall.scrawlGiftList.slice(0, 2).map(({ id, price }, i) => {
      return { dx: i, dy: i, giftId: id, giftIcon: '', price };
    });
    return giveDrawing(room, to, points);
  }),
  async 'a friendship'(me, other) {
    const { room } = await visit(me, other);
    vi.spyOn(dialogs, 'showQuestion').mockResolvedValue(true);
    return {
      act: () => offerFriendship(new UserInfo({ id: other.id }), room),
      outcome: () => [world.closeFriends.has(me.id, other.id), ...diamonds(me)],
    };
  },
  async 'gifts in a row'(me, other) {
    const { room, rose, give, seen } = await visit(me, other);
    const payload = { giftWallOpenType: GiftWallOpenType.sendToHost, sendGiftType: Tab.normal, selectGiftId: -1 };
    const panel = new GiftWrapState(room, payload, () => {}).begin();
    const first = rose(Tab.normal);
    let isHeld = false;
    return {
      async act() {
        if (first && !isHeld) {
          isHeld = true;
          panel.tapGift(first);
          await wait(0.6);
          panel.sending.hold();
          await wait(1.2);
          panel.sending.release();
          await wait(1);
        }
        return give(Tab.normal); // it settles what was in doubt
      },
      outcome: () => diamonds(me).map((left = 0) => left + 10 * seen()),
    };
  },
  async 'a turn on the mic'(me, other) {
    const { room } = await visit(me, other);
    return {
      async act() {
        room.publishing.agree();
        return room.role === 'guest' || room.mic.handleAudienceJoinLiveToGuest();
      },
      outcome() {
        const [left, shown] = diamonds(me);
        expect(shown).toBe(left);
        return [room.role, left];
      },
    };
  },
  async 'a longer turn on the mic'(me, other) {
    DorvZTConfigManager.instance.renewCost = 20;
    world.cards.addLinkCards(me.id, 0);
    const { room } = await visit(me, other);
    room.publishing.agree();
    await room.mic.handleAudienceJoinLiveToGuest();
    Object.assign(room.mic.ownSeat ?? {}, { isNewBie: true });
    return {
      async act() {
        await room.cardRenewal.renew();
        return room.mic.ownSeat?.freeTicketEndTime === 0;
      },
      outcome: () => [room.role, diamonds(me)[0]],
    };
  },
  async 'a card for the mic'(me, other) {
    const { room } = await visit(me, other);
    vi.spyOn(userCharge, 'getIsPaid').mockResolvedValue(false); // the phone knows better from earlier stories
    world.money.spend(me.id, 'diamond', world.money.of(me.id, 'diamond').num, '');
    const before = world.cards.linkCards(me.id, 0);
    return purchase(
      () => room.micCard.buyLinkCard(),
      () => [world.cards.linkCards(me.id, 0), room.roomInfo.linkCard ?? 0].map((cards) => cards - before),
    );
  },
  async 'a woman gives a card for the mic'(me, other) {
    me.role = 1;
    Object.assign(Dadavav.instance.currentLogonUser ?? {}, { role: 1 });
    const { room } = await visit(other, me);
    const about = { roomController: room, userInfo: new UserInfo({ id: other.id }), route: { close() {} } };
    const cards = new FreeMicCards(about as unknown as UserCard).begin();
    return {
      act: async () => (await cards.grant.run())?.errorCode === 0,
      outcome: () => [world.cards.linkCards(other.id, 0), heard],
    };
  },
  diamonds: (me) =>
    purchase(
      () => buyDiamonds.run(ChargeItem.fromJson({ id: 2 }), 'weChat'),
      () => diamonds(me),
    ),
  'diamonds on an iPhone'(me) {
    vi.spyOn(host, 'hostPlatform').mockReturnValue('ios');
    thisLogin().own(registry.put(new PayAppleAdapter()));
    return purchase(
      () => buyDiamonds.run(ChargeItem.fromJson({ id: 2, product_id: 'com.tesmar.morva.diamond.2' }), 'weChat'),
      () => diamonds(me),
      () => ({ receipt: world.vendors.prove('store') }),
    );
  },
  async 'a bag of gifts'(me, other) {
    vi.spyOn(people, 'isNewHere').mockReturnValue(true);
    vi.spyOn(pages, 'showBuyGiftBagSuccessPage').mockResolvedValue();
    const { gifts } = (await visit(me, other)).room;
    return purchase(AndroidPayManager.newUserIntroduceGiftBag, () => {
      const held = world.backpacks.of(me.id).map(({ num }) => num);
      expect(gifts.wall.pack.gifts.map(({ giftNum }) => giftNum)).toEqual(held);
      return held;
    });
  },
  'a membership'(me) {
    const [plan] = world.vipShop.plans(me.id, 'svip', false);
    return purchase(
      () => buyVip.run(VipChargeModel.fromJson({ charge_id: plan?.id }), 'weChat', 'svip', () => {}),
      () => Dadavav.instance.currentLogonUser?.vipInfo?.svip?.status,
    );
  },
  async 'a membership with a matchmaker'(me, other) {
    other.role = 1;
    const { room } = await visit(me, other);
    return purchase(
      () => buyMembership.run(other.id, 1, 'weChat', '', () => {}),
      () => [world.memberships.find(other.id, me.id)?.turns, room.membership.vipAccount?.num],
    );
  },
  'a rank of the nobility'(me) {
    const [plan] = world.vipShop.ranks(KING);
    return purchase(
      () => buyNobility.run(KING, plan?.id ?? 0, 'weChat', () => {}),
      () => [Dadavav.instance.currentLogonUser?.nobleInfo?.noble, ...diamonds(me)],
    );
  },
  async 'a card for his first time on the mic'(me, other) {
    vi.spyOn(userCharge, 'getIsPaid').mockResolvedValue(false); // the phone knows better from earlier stories
    world.money.spend(me.id, 'diamond', world.money.of(me.id, 'diamond').num, '');
    await payAdapter.getMyBalance();
    const { room } = await visit(me, other);
    return purchase(
      () => room.micCard.buyLinkCard(),
      () => room.roomInfo.linkCard,
    );
  },
  async 'earnings that become diamonds'(me) {
    world.money.earn(me.id, 'coin', 1000, '');
    await payAdapter.getMyBalance();
    return {
      act: async () => (await exchangeDiamonds.run(4, 'coin'))?.errorCode === 0,
      outcome: () => [world.money.of(me.id, 'coin').num, payAdapter.balance?.coin.num, ...diamonds(me)],
    };
  },
  async 'what seven days bring'(me) {
    world.signIns.complete(me.id);
    const data = await TaskAction.getSignInTaskData();
    return {
      act: async () => data && (await claimReward.run(data, false, () => {}))?.errorCode === 0,
      outcome: () => world.signIns.rewardOf(me.id),
    };
  },

  'a woman in the rain of red envelopes'(me) {
    me.role = 1;
    const gold = () => world.money.of(me.id, 'gold').num;
    const before = gold();
    let hasAgreed = false;
    return {
      async act() {
        if (!hasAgreed) void takePart.run(new RainOffer({}), { close: () => true });
        hasAgreed = true; // the offer has closed
        return true;
      },
      outcome: () => gold() > before,
    };
  },

  'to follow somebody'(me, other) {
    thisLogin().listen('user.followed', RandomCustomMessage.sendFollowMessage);
    return {
      act: () => friendAction.doPostFollowWithUserId(other.id),
      outcome: () => [world.follows.has(me.id, other.id), heard],
    };
  },
  'to follow somebody no more'(me, other) {
    world.follows.set(me.id, other.id);
    return {
      act: () => friendAction.doPostCancleFollowWithUserId(other.id),
      outcome: () => world.follows.has(me.id, other.id),
    };
  },
  async 'a moment with a photo'(me) {
    const page = await write('/publish', 1);
    const state = new PublishState({ topicName: '', topicCode: '', opener: '/dynamics/edit' }, page).begin();
    state.setText('今天天气真好');
    await state.choice.add();
    return {
      async act() {
        state.publish();
        do await wait(0.3);
        while (state.publishing.isUnderWay());
        return !nav.stack.includes(page);
      },
      outcome: () => world.moments.list(({ uid }) => uid === me.id).map(({ pictures }) => pictures.length),
    };
  },
  'a moment whose author ends the app and tries again': (me) => ({
    async act() {
      const page = await write('/publish', 0);
      const state = new PublishState({ topicName: '', topicCode: '', opener: '/dynamics/edit' }, page).begin();
      state.text ||= '今天天气真好';
      state.publish();
      do await wait(0.3);
      while (state.publishing.isUnderWay());
      const isOut = !nav.stack.includes(page);
      state.end();
      nav.remove(page);
      return isOut;
    },
    outcome: () => world.moments.list(({ uid }) => uid === me.id).length,
  }),
  'a comment'(me, other) {
    const moment = world.moments.publish(other, { text: '在吗' });
    const shown = DynamicInfo.fromJson(momentRecord(world, moment, me));
    return {
      act: async () => (await publishing.run(shown, '在'))?.errorCode === 0,
      outcome: () => moment.comments.length,
    };
  },
  'a moment that he deletes'(me) {
    const moment = world.moments.publish(me, { text: '在吗' });
    const shown = DynamicInfo.fromJson(momentRecord(world, moment, me));
    vi.spyOn(bottomPop, 'showBottomPop').mockResolvedValue('删除');
    vi.spyOn(confirmDialog, 'showConfirmDialog').mockResolvedValue(true);
    let isGone = false;
    thisLogin().listen('delete_dynamic_from_topic_detail', () => {
      isGone = true;
    });
    return {
      act: async () => {
        await offerToDelete(shown);
        return isGone;
      },
      outcome: () => world.moments.list(({ uid }) => uid === me.id).length,
    };
  },
  'a comment that he deletes'(me, other) {
    const moment = world.moments.publish(other, { text: '在吗' });
    for (const text of ['在', '不在']) world.moments.comment(moment, me.id, text);
    const shown = DynamicInfo.fromJson(momentRecord(world, moment, me));
    const comment = new CommentInfo({
      commentId: moment.comments.at(-1)?.id,
      commentUser: new UserInfo({ id: me.id }),
    });
    return {
      act: async () => (await commentRemovals.run(shown, comment))?.errorCode === 0,
      outcome: () => [moment.comments.length, shown.commentNum],
    };
  },
  async 'a new club'(me) {
    const page = await write('/create_corner', 1);
    const editor = new ClubEditorState(page, 'create', new Group({})).begin();
    editor.photo = { path: '/cache/0.jpg', width: 4, height: 3 } as never;
    editor.typeName('散步');
    vi.spyOn(confirmDialog, 'showConfirmDialog').mockResolvedValue(true);
    return {
      async act() {
        await editor.saving.run();
        return !nav.stack.includes(page);
      },
      outcome: () => world.clubs.filter(({ owner }) => owner === me.id).length,
    };
  },
  async 'an applicant who is let in'(me, other) {
    const gid = 80_000 + me.id;
    const club = { ...(world.clubs[0] as Club), gid, owner: me.id };
    Object.assign(club, { members: new Map([[me.id, 2]]), applicants: new Map([[other.id, Date.now()]]) });
    world.clubs.push(club);
    const queue = new Applications(new Group({ gid, owner: new CornerUser({ uid: me.id }) })).begin();
    thisLogin().atClose(() => queue.end());
    await wait(1);
    return {
      async act() {
        const [one] = queue.rows;
        if (one) queue.decide(one, Decision.agree);
        await wait(1);
        return queue.isKnown && !queue.rows.length;
      },
      outcome: () => [club.members.has(other.id), club.applicants.size],
    };
  },
  async 'a marriage card'() {
    const page = await write('/marriage_card', 3);
    const editor = new CardEditor(page, true, true).begin();
    await editor.choice.add();
    const published = vi.spyOn(world.marriageCards, 'publish').mockClear();
    return {
      async act() {
        await editor.publishing.run();
        return !nav.stack.includes(page);
      },
      outcome: () => published.mock.results.filter(({ type }) => type === 'return').length,
    };
  },
  'a marriage card that he likes': likeCard(PageDeck),
  'a marriage card on the home page': likeCard(TabDeck),
};

tellEach(stories, { withTroubles: true });
