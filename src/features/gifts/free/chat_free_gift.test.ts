import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { openApp } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ChatController } from '#/features/chat/chat_controller';
import { ImMessageSendFreeGift, ImMessageText } from '#/features/chat/messages';
import { ChatRelation } from '#/features/chat/relation/chat_relation';
import * as cards from '#/features/chat/send_cards';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../../sandbox/test_services';
import type { Person } from '../../../../sandbox/world/person';
import { ChatFreeGift } from './chat_free_gift';
import { showNewUserMaleSendGiftPop } from './free_gift_pops';

vi.mock('./free_gift_pops');

const config = DorvZTConfigManager.instance;
let him: Person;
let her: Person;
let count = 0;
const chats: ChatController[] = [];

beforeEach(() => {
  openApp({ '/': { view: () => null } }, '/');
  him = as(world.register(`他${++count}`, 2));
  her = world.settle(`她${count}`, 1);
  world.newcomerGifts.grant(him);
  config.isNewUserCanGetGift = true;
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, { registerTime: him.register_time });
  vi.spyOn(imClient, 'getHistory').mockResolvedValue([]);
  vi.spyOn(imClient, 'clearUnread').mockResolvedValue(true);
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
  vi.spyOn(cards, 'sendPrivateFreeGiftCtrlMsg').mockResolvedValue(undefined);
  vi.mocked(showNewUserMaleSendGiftPop).mockClear();
});
afterEach(() => {
  for (const chat of chats.splice(0)) chat.end();
  registry.clear();
  config.isNewUserCanGetGift = false;
});

async function open(other = her) {
  const chat = new ChatController({
    kind: 'full',
    user: new UserInfo({ id: other.id, gender: Gender.female }),
  }).begin();
  chats.push(chat);
  const gifts = chat.part(ChatFreeGift) as ChatFreeGift;
  const say = () => gifts.onSent(new ImMessageText({ sender: new UserInfo({ id: him.id }) }));
  await chat.part(ChatRelation)?.known;
  await vi.waitFor(() => expect(gifts.count).toBeGreaterThan(0));
  return { chat, gifts, say };
}
const offers = () => vi.mocked(showNewUserMaleSendGiftPop).mock.calls.length;

test('the first words to a woman are followed by one offer', async () => {
  const { say } = await open();
  await Promise.all([say(), say()]);
  await say();
  expect(offers()).toBe(1);
  const again = await open();
  await again.say();
  expect(offers()).toBe(1);
});

test('each chat knows whether its woman may still get one', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);
  const one = await open();
  const other = await open(world.settle(`另一个她${count}`, 1));
  await one.gifts.sending.run();
  expect([one.gifts.isOffered, other.gifts.isOffered]).toEqual([false, true]);
  await one.gifts.sending.run();
  expect(cards.sendPrivateFreeGiftCtrlMsg).toHaveBeenCalledTimes(1);
  expect(toast).toHaveBeenLastCalledWith('您已赠送过该用户福利礼物');
});

test('a lost answer takes no gift out of the chat, and a tap says that it is lost', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);
  const { gifts } = await open();
  vi.spyOn(activityAction, 'doQueryNewUserMaleGiftCount').mockResolvedValue(new ApiResponse(-1));
  await gifts.sending.run();
  expect([gifts.isOffered, toast.mock.lastCall]).toEqual([true, ['网络异常，请稍后重试']]);
});

test('an answer claims the gift that stands in the chat', async () => {
  const { chat, gifts } = await open();
  await gifts.sending.run();
  const row = new ImMessageSendFreeGift({ sender: new UserInfo({ id: him.id }), giftStatus: 0 });
  chat.messages.put(row);
  world.letters.set(her.id, him.id);
  emiter.emit('update_male_msg_state');
  await vi.waitFor(() => expect(row.giftStatus).toBe(1));
});
