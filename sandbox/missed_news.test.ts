/*
 * Checks, for each kind of news in a table, that an app which was offline when it happened knows
 * of it later. `happens` changes the world and `isKnown` asks the app, so an entry needs no
 * knowledge of how the news travels. The single test logs a fresh pair in for each entry, cuts the
 * network, lets the event happen and gives the app time to catch up. Time is faked, and only
 * `pass` moves it on.
 */
import { expect, test, vi } from 'vitest';
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { registry } from '#/base/controller';
import { openApp } from '#/base/navigation';
import { BadgeManager, type BadgeType } from '#/control/badge_manager';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { MessageController } from '#/features/conversations/message_controller';
import { ChatNewMessageController } from '#/features/conversations/paid_greetings';
import { isAnonymous } from '#/features/match/match_controller';
import { logout } from '#/features/start/logout';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { startHome } from '#/page/home/start_home';
import '#/features/start/connections';
import { connectBy } from './test_network';
import { as, services, world } from './test_services';
import { befriend, closeFriendGifts } from './world/close_friends';
import type { Gift } from './world/gifts';
import { growLevel } from './world/levels';
import { levelInfo, type Person } from './world/person';
import type { PrivateCtrl } from './world/private_messages';

/** Something that happens while a matchmaker's phone is offline, and that her app must know afterwards. */
interface News {
  happens(me: Person, other: Person): unknown;
  isKnown(other: Person): boolean;
}

/**
 * `satisfies` rejects a misspelt kind in the list below, while `as const` keeps the names literal,
 * so that `Exclude` can take them out of the table.
 */
type Kind = keyof typeof PrivateCtrl;
/** Messages that only matter at once, stand in a chat, or have a test of their own. */
const others = [
  ...['PrivateMicAsked', 'PrivateMicAnswered', 'CallAction', 'CallRecord', 'MatchProgress', 'DeleteConversation'],
  ...['Gift', 'IntimacyUpgrade', 'WechatRequest', 'PartialCopy', 'ChatTip', 'FreeGiftAnswered', 'MomentComment'],
  ...['RedPacketRain', 'RedPacketCaught', 'RewardCentre', 'KeyTask', 'TaskFinished', 'SignIn'],
  ...['ClubTaskDone', 'FreeGifts', 'ClubInvitation'],
] as const satisfies readonly Kind[];

/**
 * Returns a function, so that the badge is read when the test asks and not when the table is
 * built.
 */
const counts = (badge: BadgeType) => () => BadgeManager.instance.getBadgeCount(badge) > 0;

/** By the message that tells of it. Each new kind needs a line here or above. */
const news: Record<Exclude<Kind, (typeof others)[number]>, News> = {
  LikeMe: { happens: (me, { id }) => world.likes.set(id, me.id), isKnown: counts('likedMeUnread') },
  FollowMe: { happens: (me, { id }) => world.follows.set(id, me.id), isKnown: counts('followMeUnread') },
  Visitor: { happens: (me, { id }) => world.visits.set(id, me.id), isKnown: counts('visitorUnread') },
  MomentNews: {
    happens: (me, { id }) => world.moments.like(world.moments.publish(me, {}), id),
    isKnown: counts('dynamicUnread'),
  },
  UserDataChanged: {
    happens: (me, { id }) => befriend(world, id, me.id, closeFriendGifts.at(-1) as Gift),
    isKnown: ({ id }) => UserRelationshipManager.instance.isFriend(id),
  },
  LevelInfo: {
    happens: (me) => growLevel(world, me.id, 7),
    isKnown: () => Dadavav.instance.currentLogonUser?.levelInfo?.currentValue === 7,
  },
  FirstChargeSuccess: {
    happens: (me) => world.diamondShop.countPayment(me.id),
    isKnown: () => !userCharge.isFirstCharge,
  },
  PaidGreeting: {
    happens: (me, { id }) => world.paidGreetings.greet(me.id, id),
    // A controller that is not registered counts as not knowing, rather than failing.
    isKnown: ({ id }) => !!registry.find(MessageController)?.source(ChatNewMessageController)?.taskWith(id),
  },
  MatchResult: {
    happens(me, { id }) {
      world.life.see(id);
      world.matches.pool.add(id);
      world.matches.seek(me.id);
      // The other confirms 3 seconds later in faked time, which runs during the `pass` that
      // follows.
      setTimeout(() => world.matches.confirm(id, me.id), 3000);
    },
    isKnown: ({ id }) => isAnonymous(id),
  },
};

async function pass(seconds: number) {
  // Goes in steps of 2 seconds: `pass(10)` takes five, and an odd number is rounded up, 3 to 4.
  // After each step the dynamic imports may settle, which faked timers alone don't bring about.
  for (let i = 0; i < seconds; i += 2) {
    await vi.advanceTimersByTimeAsync(2000);
    await vi.dynamicImportSettled();
  }
}

test('what happens while a phone has no connection is known there later', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('location', new URL('http://own'));
  const { own } = connectBy(services.server);
  openApp({ '/index': { view: () => null }, '/login': { view: () => null } }, '/index');
  for (const [name, { happens, isKnown }] of Object.entries(news)) {
    const [me, other] = [world.settle(`我${name}`, 1, 1), world.settle(`你${name}`, 2)];
    me.level_info = levelInfo(5, 0);
    as(me);
    // Not awaited, like the other app calls here: what waits for a timer could not finish before
    // `pass` moves the clock.
    void setRcUser(
      Object.assign(Dadavav.instance.currentLogonUser ?? {}, { role: 1, rcToken: world.issueToken(me.id) }) as UserInfo,
    );
    void startHome({ isNewUser: false, greeted: [] });
    await pass(10);
    void userCharge.judgeUserFirstCharge();
    await pass(2);
    // Without this, news that the app believed from the start would seem to have arrived.
    expect(isKnown(other), name).toBe(false);
    void own.cut(90);
    await pass(10);
    await happens(me, other);
    await pass(120);
    // A soft check, so that one missed kind doesn't hide the results of those after it.
    expect.soft(isKnown(other), name).toBe(true);
    void logout();
    // Lets the logout finish before the next pair logs in to the same app.
    await pass(4);
  }
});
