/*
 * Pays for gifts, cards, memberships and diamonds through the app and compares what was taken with
 * what was delivered. Stories inside a room start from `visit`, which enters the other's live room
 * and offers ways to give a rose and to count the gifts shown there. Stories that need a payment
 * vendor go through `purchase`, which replaces the vendor and reports whether it was paid. Each
 * story ends up as an `act` that tells of success and an `outcome` that reads balances or goods,
 * mostly from the world and the app side by side. `tellEach` receives them all at the end.
 */
import { expect, vi } from 'vitest';
import { userAction } from '#/api/user_action';
import { registry } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import * as pages from '#/features/gifts/bag/gift_bag_success';
import { giveDrawing } from '#/features/gifts/give_drawing';
import { giveInRoom } from '#/features/gifts/give_in_room';
import { GiftWrapState } from '#/features/gifts/wall/gift_wrap_state';
import { thisLogin } from '#/features/login/this_login';
import { buyMembership } from '#/features/private_vip/membership_offer';
import { sendRedPacket } from '#/features/red_packets/send_red_packet';
import { offerFriendship } from '#/features/room/add_friend';
import type { RoomController } from '#/features/room/room_controller';
import { buyNobility } from '#/features/vip/nobility/noble_offer';
import { buyVip } from '#/features/vip/vip_pay_state';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { buyDiamonds } from '#/features/wallet/buy_diamonds';
import { exchangeDiamonds } from '#/features/wallet/exchange_diamonds';
import { BalanceController, payAdapter } from '#/features/wallet/pay_adapter';
import { PayAppleAdapter } from '#/features/wallet/pay_apple_adapter';
import { userCharge } from '#/features/wallet/user_charge';
import { WexlinkManager } from '#/features/wechat/wexlink_manager';
import { Dadavav } from '#/model/dadavav';
import { GiftWallOpenType, RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { ChargeItem } from '#/model/payment';
import { UserInfo } from '#/model/user';
import { VipChargeModel } from '#/model/vip';
import * as host from '#/platform/host';
import * as vendors from '#/platform/vendor/ask_vendor';
import * as dialogs from '#/utils/dialog_util';
import { world } from './test_services';
import { enter, networks, type Stories, tellEach, wait } from './test_stories';
import type { Person } from './world/person';
import * as people from './world/person';
import type { Room } from './world/rooms';

// Purchases: each is paid once, and delivered.

const diamonds = ({ id }: Person) => [world.money.of(id, 'diamond').num, payAdapter.balance?.diamond.num];

/** The highest rank. */
const KING = 32;

/** The user listens in the other's room. */
async function visit(me: Person, other: Person) {
  // `place` is the room as the world keeps it, `room` the app's controller for it; the helpers
  // below need both.
  const { place, room } = await enter(me, other, 'LIVE');
  const creator = new UserInfo({ id: other.id });
  // Looked up by name in the list of the given tab at each call, so it is undefined when that tab
  // holds no rose.
  const rose = (tab: Tab) => room.gifts.wall.listOf(tab).find(({ name }) => name === '玫瑰');
  const give = async (tab: Tab) => {
    const gift = rose(tab);
    // Without a rose nothing is sent and the result is false; any answer other than 'given' is a
    // failure too.
    return !!gift && (await giveInRoom(room, [creator], gift, { tab })) === 'given';
  };
  /** How many gifts were shown in the room. */
  const seen = () => {
    const device = { user: other.id, id: 'another phone', send() {}, close() {} };
    // The messages are fetched as another phone of the host would get them, so this counts what
    // reached the room, not what the giver's app believes. If joining yields nothing, the count is
    // 0.
    const said = world.messages.join(device, place.id, 50) ?? [];
    return said.filter(({ content }) => content.includes('gift_count')).length;
  };
  return { room, rose, give, seen };
}

/**
 * Takes the tab first and returns the story, so that one body serves both the gift list and the
 * backpack.
 */
const gift = (tab: Tab) => async (me: Person, other: Person) => {
  const { room, give, seen } = await visit(me, other);
  // The backpack twice, as the world keeps it and as the app shows it: a gift taken from only one
  // of them makes the two lists differ.
  const held = () => [
    world.backpacks.of(me.id).map(({ num }) => num),
    room.gifts.wall.pack.gifts.map(({ giftNum }) => giftNum),
  ];
  return { act: () => give(tab), outcome: () => [seen(), ...diamonds(me), ...held()] };
};

/** A present for the host and a guest. */
const present =
  (give: (room: RoomController, to: UserInfo[]) => Promise<unknown>) => async (me: Person, other: Person) => {
    const { room } = await visit(me, other);
    const guest = world.settle('客人', 2);
    // The guest joins the room that the host is in, so `visit` has to come first.
    world.rooms.enter(world.rooms.with(other.id) as Room, guest.id);
    const to = [other, guest].map(({ id }) => new UserInfo({ id }));
    return { act: () => give(room, to), outcome: () => diamonds(me) };
  };

/** `pay`: what the vendor does once the user agrees. No vendor can be reached without a network. */
function purchase(placeOrder: () => Promise<unknown>, outcome: () => unknown, pay = payOrder) {
  // The login owns the controller.
  thisLogin().own(registry.put(new BalanceController()));
  vi.spyOn(Dadavav.instance.sources, 'currentUser').mockImplementation((session, source = '') =>
    userAction.doGetCurrentUserInfo(session, source),
  );
  // Belongs to one story and never goes back to false. Once the vendor has been paid, a later try
  // counts as successful even if the vendor is not asked again.
  let isPaid = false;
  vi.spyOn(vendors, 'askVendor').mockImplementation(async (_vendor, _page, { order = '' } = {}) => {
    await wait(1);
    // Without a network this returns before `isPaid` is set, so the try fails and no order is
    // paid.
    if (!networks.own.isUp) return;
    isPaid = true;
    return pay(order) as never;
  });
  const act = async () => {
    await placeOrder();
    // Leaves time for the vendor's delayed word to the server, which `payOrder` sends 500 ms after
    // the phone has its answer.
    await wait(2);
    return isPaid;
  };
  return { act, outcome };
}
/** The vendor tells the server of it a little later than the phone. */
function payOrder(order: string): object {
  setTimeout(() => world.vendors.pay(order), 500);
  return {};
}
// Runs once, when the module loads, before any story is told.
WexlinkManager.registerWexlink();

const stories: Stories = {
  'a gift in a room': gift(Tab.normal),
  'a gift out of the backpack': gift(Tab.bag),
  'a lucky box for two': present(async (room, to) => {
    const box = room.gifts.wall.listOf(Tab.normal).find(({ luckyGift }) => luckyGift);
    return box && (await giveInRoom(room, to, box)) === 'given';
  }),
  'a drawing for two': present((room, to) => {
    // The drawing consists of the first two gifts that can be drawn with, placed at (0, 0) and (1,
    // 1).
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
      loses: '/api/gift/send/tousers',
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
        // The row is started only once. Later tries skip it and just give a single rose, since a
        // second row would add gifts of its own.
        if (first && !isHeld) {
          isHeld = true;
          panel.tapGift(first);
          await wait(0.6);
          panel.sending.hold();
          await wait(1.2);
          panel.sending.release();
          await wait(1);
        }
        return give(Tab.normal); // settles what the lost answer left open
      },
      // How many gifts a held button sends depends on timing, so the balances alone can't be
      // compared. Adding 10 for each gift shown cancels that out: 1000 less three gifts is 970,
      // and 970 + 10 * 3 is 1000 again. A gift paid twice or never shown changes the sum.
      outcome: () => diamonds(me).map((left = 0) => left + 10 * seen()),
    };
  },
  async 'a turn on the mic'(me, other) {
    const { room } = await visit(me, other);
    return {
      async act() {
        room.publishing.agree();
        // Whoever is a guest already does not ask for the mic a second time.
        return room.role === 'guest' || room.mic.handleAudienceJoinLiveToGuest();
      },
      outcome() {
        const [left, shown] = diamonds(me);
        // The app's balance must match the world's each time the outcome is read; after that, one
        // of the two is enough to return.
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
    // Marks the seat by hand. Should there be no seat, the mark goes to a throwaway object and
    // nothing fails here.
    Object.assign(room.mic.ownSeat ?? {}, { isNewBie: true });
    return {
      async act() {
        await room.cardRenewal.renew();
        // The renewal counts as done when the seat's free ticket ends at 0.
        return room.mic.ownSeat?.freeTicketEndTime === 0;
      },
      outcome: () => [room.role, diamonds(me)[0]],
    };
  },
  async 'a card for the mic'(me, other) {
    const { room } = await visit(me, other);
    vi.spyOn(userCharge, 'getIsPaid').mockResolvedValue(false); // earlier stories have changed it
    // Takes away the whole balance. `purchase` reports success only if the vendor was asked, so
    // the card must not be payable with diamonds at hand.
    world.money.spend(me.id, 'diamond', world.money.of(me.id, 'diamond').num, '');
    const before = world.cards.linkCards(me.id, 0);
    return purchase(
      () => room.micCard.buyLinkCard(),
      () => [world.cards.linkCards(me.id, 0), room.roomInfo.linkCard ?? 0].map((cards) => cards - before),
    );
  },
  diamonds: (me) =>
    purchase(
      () => buyDiamonds.run(ChargeItem.fromJson({ id: 2 }), 'weChat'),
      () => diamonds(me),
    ),
  'diamonds on an iPhone'(me) {
    vi.spyOn(host, 'hostPlatform').mockReturnValue('ios');
    // The platform is switched first, and then the adapter for it is registered for this login.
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
      // Same numbers in the same order: the app's backpack has to follow the world's before the
      // outcome is returned.
      expect(gifts.wall.pack.gifts.map(({ giftNum }) => giftNum)).toEqual(held);
      return held;
    });
  },
  'a membership'(me) {
    // The plan comes from the world's own shop, so the id that is bought exists there.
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
  async 'earnings that become diamonds'(me) {
    world.money.earn(me.id, 'coin', 1000, '');
    // The coins were earned behind the app's back; this loads them before the exchange.
    await payAdapter.getMyBalance();
    return {
      act: async () => (await exchangeDiamonds.run(4, 'coin'))?.errorCode === 0,
      outcome: () => [world.money.of(me.id, 'coin').num, payAdapter.balance?.coin.num, ...diamonds(me)],
    };
  },
  async 'a red packet'(me, other) {
    const { place, room } = await enter(me, other, 'LIVE');
    world.rooms.sit(place, other);
    let onMic = 0; // a new amount for each try
    return {
      act: async () => (await sendRedPacket.run(room, 50, ++onMic))?.errorCode === 0,
      outcome: () => diamonds(me),
    };
  },
};

tellEach(stories);
