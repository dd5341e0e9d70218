/*
 * Tests the cards of a chat by building message rows by hand, drawing or opening them, and tapping
 * their buttons. Calls that would open a page or send something are spied on and answered at once,
 * so the tests compare the arguments of those calls. Time is faked, because buttons ignore a
 * second tap that follows too soon, and each tap here moves the clock past that guard.
 */
import { fireEvent, render, screen, act as settled } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { cornerAction } from '#/api/corner_action';
import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import { RoomInfo } from '#/model/room';
import { TasteAnswerModel, TasteQuestionCardModel } from '#/model/taste_question';
import { UserInfo } from '#/model/user';
import type { ChatController } from '../chat_controller';
import {
  ImMessageActiveMedal,
  ImMessageGroupShared,
  ImMessageH5SharedMessage,
  ImMessageJoinCorner,
  ImMessageTasteQuestionCard,
} from '../messages';
import * as texts from '../send';
import * as cards from '../send_cards';
import { ImJoinCornerCard, ImShareGroup } from './club_cards';
import { h5ShareMessageItemClick, PageShared } from './page_cards';
import { ActiveMedal } from './small_cards';
import { TasteQuestion } from './taste_question';

const anna = new UserInfo({ id: 7, nick: '安娜' });
/**
 * Holds just the parts of a controller named here; the cast hides from the compiler that the rest
 * is absent. A card that starts to use another member needs it added.
 */
const chatOf = (about: Partial<ChatController['about']>) =>
  ({ about: { kind: 'full', ...about }, user: about.user, part: () => undefined }) as unknown as ChatController;

beforeEach(() => {
  vi.useFakeTimers();
  // Id 8 differs from Anna's 7, so the rows she sends come from someone else.
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 8, session: 'mine' });
});

/** Longer than the guard against double taps. */
const pass = () => settled(() => vi.advanceTimersByTimeAsync(1000));
async function tap(words: string) {
  fireEvent.click(screen.getByText(words));
  // Without this wait, the guard could swallow the next tap, and a test for "once" would pass for
  // the wrong reason.
  await pass();
}

const page = `${settings.server}/innerapp/sign/index.html`;

// A row without a second value expects that nothing opens. The address with @ begins with the
// server's text, but in a URL what stands before the @ is user info, so its host is other.site.
// The height is used only as a number: 400 sets the dialog's height, while the text '9e9' stays a
// parameter and the height remains 600. Title, desc, link, sid and ownid are not passed on.
test.each<[shared: Json, opened?: Json, height?: number]>([
  [
    { h5_url: page, title: '来', desc: '玩', link: 'x', day: 3, targetid: 8 },
    { day: 3, targetid: 8 },
  ],
  [{ h5_url: page, height: 400 }, { height: 400 }, 400],
  [{ h5_url: page, height: '9e9' }, { height: '9e9' }],
  [{ h5_url: page, sid: 'theirs', ownid: 7 }, {}],
  [{ h5_url: 'https://other.site/innerapp/' }],
  [{ h5_url: `${settings.server}@other.site/` }],
  [{ h5_url: { toString: page } }],
  [{}],
])('a shared page %#', (shared, opened, height = 600) => {
  const show = vi.spyOn(WebPageDialog, 'show').mockResolvedValue();
  h5ShareMessageItemClick(shared);
  const expected = opened && [[page, { height, canGoBack: false, queryParams: opened }]];
  expect(show.mock.calls).toEqual(expected ?? []);
});

test('a shared page gets the room of the user who opens it', () => {
  const roomInfo = new RoomInfo({ roomId: 'r', liveId: 'l', roomType: 'LIVE', owner: 5 });
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue({ roomInfo } as RoomController);
  const show = vi.spyOn(WebPageDialog, 'show').mockResolvedValue();
  // The room_id in the message is replaced: the page gets 'r' from the latest joined room, and
  // creator_id 5 from its owner.
  h5ShareMessageItemClick({ h5_url: page, room_id: 'theirs' });
  expect(show.mock.calls[0]?.[1]?.queryParams).toEqual({
    ...{ room_id: 'r', live_id: 'l', creator_id: 5, room_type: 'LIVE' },
  });
});

// React throws when an object is drawn as a child, so the odd values must be turned into text or
// dropped before that.
test('a card is drawn although its message has other types than texts', () => {
  const odd = { title: { a: 1 }, desc: [2], picture: 3 };
  const of = { chat: chatOf({ user: anna }), isMine: false };
  render(<PageShared row={new ImMessageH5SharedMessage({ sender: anna, shareData: odd })} {...of} />);
  render(<ActiveMedal row={new ImMessageActiveMedal({ sender: anna, medal: { medal_name: odd } })} {...of} />);
  // A query gives null for words that aren't found, so both cards must have been drawn.
  expect([screen.queryByText('立即加入'), screen.queryByText('我帮你点亮了')]).not.toContain(null);
});

test('a question is answered once', async () => {
  const answers = ['看电影', '爬山'].map((text, i) => new TasteAnswerModel({ id: i + 1, text }));
  const tasteQuestionCardModel = new TasteQuestionCardModel({
    id: 3,
    sendTime: 5,
    creatorId: 7,
    ownerQuestion: 2,
    answers,
  });
  const row = new ImMessageTasteQuestionCard({ sender: anna, tasteQuestionCardModel });
  const send = vi.spyOn(cards, 'sendTasteQuestionCardMsg').mockResolvedValue(row);
  render(<TasteQuestion row={row} chat={chatOf({ user: anna })} isMine={false} />);
  // Lets work begun by the first drawing settle before a tap.
  await pass();
  await tap('看电影');
  await tap('爬山');
  // Two taps on different answers leave one call, to Anna with id 7. Its otherQuestion is 1, the
  // id of the first answer tapped.
  expect(send.mock.calls.map(([to, { type, otherQuestion }]) => [to.id, type, otherQuestion])).toEqual([[7, 1, 1]]);
});

test('an invitation by a host of a club can be accepted', async () => {
  const targetGroup = Group.fromJson({ gid: 3001, gname: '摄影', owner: { uid: 5 } });
  const row = new ImMessageGroupShared({ sender: anna, targetGroup, hostInvited: true });
  render(<ImShareGroup row={row} chat={chatOf({ user: anna })} isMine={false} />);
  const accept = vi.spyOn(cornerAction, 'doInviteJoinCorner').mockResolvedValue(new ApiResponse(-1));
  await tap('同意');
  // The arguments are the club 3001, its owner 5 and Anna, 7, who sent the invitation. The failing
  // answer keeps this test to the request alone.
  expect(accept.mock.calls).toEqual([[3001, 5, 7]]);
});

test('a new member is welcomed once in each club', async () => {
  const send = vi.spyOn(texts, 'sendGroupChatTextMessage').mockResolvedValue(undefined);
  const show = (gid: number) => {
    const row = new ImMessageJoinCorner({ sender: anna, cornerId: gid });
    return render(<ImJoinCornerCard row={row} chat={chatOf({ group: new Group({ gid }) })} isMine={false} />);
  };
  const first = show(1);
  for (let i = 0; i < 2; i++) await tap('欢迎她');
  // With both cards on the screen, the search for the button's words would find two and throw.
  first.unmount();
  show(2);
  await tap('欢迎她');
  expect(send.mock.calls.map(([words, { gid }]) => [/^@安娜 .*欢迎/.test(words), gid])).toEqual([
    [true, 1],
    [true, 2],
  ]);
});
