import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { jumpUtil } from '#/components/open_person';
import { forgetMyClub, myClub } from '#/features/clubs/my_club';
import { shareToCorner } from '#/features/room/share_to_club';
import { FreeMicCards } from '#/features/user_card/free_mic_cards';
import { sayInChat } from '#/features/web/bridge/open_pages';
import { Group } from '#/model/group';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import type { ImMessage } from '#/platform/im/types';
import { as } from '../../../sandbox/test_services';
import { registerImMessageDispatcher } from './open_chats';
import { sendGroupRoomCardCtrlMsg, sendPrivateSharedRoomMsg } from './send_cards';

const [anna, ben, club] = [100021, 100059, 3001];

const say = () => sayInChat({ target_id: ben, content: '你好' });
const giveMicCard = () => {
  const card = { userInfo: new UserInfo({ id: ben }), roomController: { roomInfo: {} }, route: { close: vi.fn() } };
  return Object.assign(new FreeMicCards(card as never), { granted: 0 }).grant.run();
};

afterEach(() => {
  forgetMyClub();
});

test.each([
  ['a web page', say, 1, ben, '你好'],
  ['a free card for the mic', giveMicCard, 1, ben, '我赠送了一张免费上麦卡，今日本房间有效，快来我直播间相亲吧。'],
  ['a shared room', () => shareToCorner(new RoomInfo({ roomId: 'r1' })), 3, club, undefined],
])(
  '%s speaks in the user’s name: the open chat shows it, and the server knows',
  async (_, act, type, target, words) => {
    as({ id: anna, gender: 2 });
    myClub.myCorner = new Group({ gid: club });
    const check = vi.spyOn(userAction, 'doCheckMessage');
    vi.spyOn(roomAction, 'doSendLinkCard').mockResolvedValue(new ApiResponse(0));
    vi.spyOn(jumpUtil, 'jumpToImScreenPage').mockResolvedValue(undefined);
    vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
    vi.spyOn(imClient, 'send').mockImplementation(
      async (conversationType, targetId, content) =>
        ({ conversationType, targetId, messageId: 1, objectName: content.getObjectName(), content }) as ImMessage,
    );
    const chat = { onImMsgReceived: vi.fn(), onImMsgSend: vi.fn() };
    onTestFinished(registerImMessageDispatcher(type as 1 | 3, String(target), chat));

    void act();
    await vi.waitFor(() => expect(chat.onImMsgSend).toHaveBeenCalledOnce());
    if (words) expect(check.mock.lastCall?.[1]).toBe(words);
  },
);

test('a shared room carries no records of its people', async () => {
  as({ id: anna, gender: 2 });
  const send = vi.spyOn(imClient, 'send').mockResolvedValue(null);
  const near = new UserInfo({ id: ben, distance: '1.2km' });
  const room = new RoomInfo({ roomId: 'r1', creator: near, linkUser: { 1: near } as never });
  await sendGroupRoomCardCtrlMsg(room, new Group({ gid: club }));
  await sendPrivateSharedRoomMsg(near, room);
  const told = send.mock.calls.map(([, , content]) => content.encode());
  expect(told.map((text) => [text.includes('r1'), text.includes('1.2km')])).toEqual(Array(2).fill([true, false]));
});
