import { beforeEach, expect, test, vi } from 'vitest';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { PrefX } from '#/utils/pref_x';

beforeEach(() => {
  for (const role of ['Host', 'Female', 'Male', 'ChatRoomMale']) PrefX.remove(`7_quick${role}Msg`);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.female });
});

const entered = (about: object) => {
  const room = testRoom({ roomId: 'r1', ...about });
  vi.spyOn(room.sendMessageController, 'send').mockResolvedValue(undefined);
  room.quickChat.onEntered();
  return room.quickChat;
};

test('the phrase sent last stands first, and the strip keeps five', async () => {
  const chat = entered({ owner: 1 });
  const before = chat.phraseList;
  await chat.handleLiveRoomQuickChatSend('晚上好呀');
  expect(chat.phraseList).toEqual(['晚上好呀', ...before.slice(0, 4)]);
});

test('the host’s phrases are offered in the host’s own room only, and those of a chat room to everybody', async () => {
  expect(entered({ owner: 7 }).phraseList[0]).toBe('欢迎来到我的相亲直播间');
  expect(entered({ owner: 1 }).phraseList[0]).toMatch(/^大家好，很高兴认识大家/);
  const chat = entered({ owner: 7, roomType: 'ROOMCHAT' });
  const before = chat.phraseList;
  await chat.handleLiveRoomQuickChatSend('晚上好呀');
  expect(chat.phraseList).toEqual(before);
});
