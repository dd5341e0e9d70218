import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blindAction } from '#/api/blind_action';
import { emiter } from '#/base/events';
import { here, nav, openApp } from '#/base/navigation';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { riskControlManager } from '#/control/risk_control_manager';
import { Dadavav } from '#/model/dadavav';
import { Risk } from '#/model/risk';
import type { UserInfo } from '#/model/user';
import * as prefs from '#/utils/prefs/social';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import type { CardDeck } from './card_deck';
import { likeOwner } from './like_owner';
import { PageDeck } from './page_deck';
import { TabDeck } from './tab_deck';

let greeted: number[];

beforeEach(() => {
  greeted = [];
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockImplementation(async (uid) => !!greeted.push(uid ?? 0));
  vi.spyOn(prefs, 'getSliverDataShowToast').mockReturnValue(false);
});

/** A man of the sample world with an own card, and the cards that are shown to him. */
async function open<D extends CardDeck>(make: () => D): Promise<D> {
  const me = world.settle(`新来的${Math.random()}`, 2);
  Object.assign(me, { portrait_check: 1, default_portrait: 0, profession: '研发', friend_ages: '18-75周岁' });
  world.marriageCards.publish(me.id, { pictures: 'a', aboutMe: '', aboutYou: '' }, false);
  as(me);
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, { portraitCheck: 1 });
  const deck = make().begin();
  onTestFinished(() => deck.end());
  await shown(deck);
  return deck;
}

async function shown(deck: CardDeck) {
  await vi.waitFor(() => expect([deck.cards.isLoading, deck.left > 0]).toEqual([false, true]));
  deck.cardsVisible = true;
}

const idOf = (deck: CardDeck) => deck.front?.user.id ?? 0;
const landed = (deck: CardDeck) => vi.waitFor(() => expect(deck.isFlying).toBe(false));

test('each like greets its owner, however slow the answers and whatever comes next', async () => {
  const deck = await open(() => new TabDeck());
  const answer = blindAction.getBlindSlideCard;
  let answerAll = () => {};
  const held = new Promise<void>((done) => {
    answerAll = done;
  });
  vi.spyOn(blindAction, 'getBlindSlideCard').mockImplementation(async (...about) => {
    await held;
    return answer(...about);
  });
  const liked = [idOf(deck)];
  deck.press('like');
  await landed(deck);
  liked.push(idOf(deck));
  deck.press('like');
  await landed(deck);
  const passed = idOf(deck);
  deck.press('pass');
  answerAll();
  await vi.waitFor(() => expect(greeted).toEqual(liked));
  expect(greeted).not.toContain(passed);
});

test('other wishes take all cards away at once, and an earlier answer brings none back', async () => {
  const deck = await open(() => new TabDeck());
  let arrive = (_: ApiResponse) => {};
  vi.spyOn(blindAction, 'getBlindDateCornerList')
    .mockReturnValueOnce(
      new Promise((done) => {
        arrive = done;
      }),
    )
    .mockResolvedValue(new ApiResponse(500, '稍后再试'));
  emiter.emit('refresh_blind_date_data', undefined);
  await vi.waitFor(() => expect(blindAction.getBlindDateCornerList).toHaveBeenCalledTimes(1));
  emiter.emit('refresh_blind_date_data', undefined);
  expect(deck.cards.rows).toEqual([]);
  arrive(new ApiResponse(0, '', { list: [{ user: { id: 5 }, blind_date_card: { id: 5 } }], offset: 1 }));
  deck.cardsVisible = true;
  await vi.waitFor(() => expect([deck.cards.rows, deck.state]).toEqual([[], 'failed']));
});

test('a page of cards that failed is asked for again', async () => {
  const deck = await open(() => new TabDeck());
  deck.index = deck.cards.rows.length - 3;
  vi.spyOn(blindAction, 'getBlindDateCornerList')
    .mockResolvedValueOnce(new ApiResponse(500))
    .mockResolvedValue(new ApiResponse(0, '', { list: [{ user: { id: 5 }, blind_date_card: { id: 5 } }], offset: 9 }));
  deck.press('pass');
  await vi.waitFor(() => expect(deck.cards.hasFailed).toBe(true));
  deck.press('pass');
  await vi.waitFor(() => expect(deck.cards.rows.map(({ user }) => user.id)).toContain(5));
});

test('an offset below 0 means that there are no more cards, not that they failed to load', async () => {
  vi.spyOn(blindAction, 'getBlindDateCornerList').mockResolvedValueOnce(
    new ApiResponse(0, '', { list: [{ user: { id: 5 }, blind_date_card: { id: 5 } }], offset: -1 }),
  );
  const deck = await open(() => new TabDeck());
  deck.press('pass');
  await vi.waitFor(() => expect(deck.state).toBe('empty'));
});

test('cards that nobody could count are not said to be used up', async () => {
  const deck = await open(() => new PageDeck());
  vi.spyOn(blindAction, 'getBlindSlideNum').mockResolvedValueOnce(new ApiResponse(-1));
  deck.refresh();
  deck.cardsVisible = true;
  expect(deck.state).toBe('finding');
  await vi.waitFor(() => expect(deck.state).toBe('failed'));
  deck.refresh();
  await shown(deck);
  expect(deck.state).toBe('cards');
});

test('on the page a card flies once the server has answered', async () => {
  const deck = await open(() => new PageDeck());
  const [first, left] = [idOf(deck), deck.left];
  deck.press('like');
  expect([deck.front, deck.isFlying]).toEqual([undefined, false]);
  await vi.waitFor(() => expect(greeted).toEqual([first]));
  await landed(deck);
  expect([idOf(deck) === first, deck.left]).toEqual([false, left - 1]);
});

test.each<[where: string, goOn: () => unknown, left: string[]]>([
  ['still there', () => {}, ['/index', 'login_face_verify']],
  ['on another page by then', () => nav.push('/about'), ['/index', '/about']],
])('a risky account that likes a card has to show its face, if its user is %s', async (_, goOn, left) => {
  const blank = { view: () => null };
  openApp({ '/index': blank, '/about': blank, login_face_verify: blank }, '/index');
  const { front } = await open(() => new PageDeck());
  riskControlManager.inRisk = new Risk({ level: 2 });
  onTestFinished(() => {
    riskControlManager.inRisk = undefined;
  });
  const liking = likeOwner(front?.user as UserInfo, { isHere: here() });
  void goOn();
  expect(await liking).toBe(false);
  expect(nav.stack.map(({ name }) => name)).toEqual(left);
});

test.each([
  ['far', 110, 0, true],
  ['flicked', 50, 150, true],
  ['slow', 60, 50, false],
  ['hardly moved', 10, 900, false],
])('a card that was taken %s', async (_, dx, speed, goes) => {
  const deck = await open(() => new TabDeck());
  const { front } = deck;
  if (front) deck.release(front, dx, speed);
  expect(deck.index > 0 || deck.isFlying).toBe(goes);
});
