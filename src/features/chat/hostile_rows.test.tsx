/*
 * Checks that a chat can be drawn even if its messages hold absurd data. For each set of values,
 * `messages` yields every private and group control kind plus custom, text and image messages.
 * Each is decoded by `contentOf`, composed into a row as from the history, and rendered. Requests
 * are answered by mocks, so the outcome depends only on the data.
 */
import { cleanup, render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { userAction } from '#/api/user_action';
import type { Json } from '#/base/record';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { GroupMessageCtrlType, PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { decodeContent } from '#/platform/im/contents';
import type { ImMessage } from '#/platform/im/types';
import type { ChatController } from './chat_controller';
import { compositeImMsgFromHistoryMsg } from './compose';
import { MessageRow } from './message_row';

// Vitest moves this call above the imports, so the modules loaded there already get the
// replacement. It goes with the `'*'` key in `extra`, whose value is to be found under every key.
vi.mock('#/model/extra_json', () => import('../../../sandbox/every_key'));

const [ME, STRANGER] = [8, 7];

// Set up before each case. Any user that a row asks for is found, so rows that need a name get as
// far as being drawn; all other requests answer with error code -1.
beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: 1, role: 1, session: 's' });
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockImplementation(async (id) => new UserInfo({ id, nick: '陌生人' }));
  for (const way of ['doGet', 'doPost'] as const)
    vi.spyOn(Fetcher.apiBase, way).mockResolvedValue(new ApiResponse(-1) as never);
});

/**
 * Holds just what the rows need for drawing. `part` gives undefined, as in a chat without that
 * feature.
 */
const chat = { about: { kind: 'full' }, conversationType: 1, part: () => undefined } as unknown as ChatController;
/**
 * At run time a numeric enum lists its names among its values as well as its numbers; only the
 * numbers can serve as `ctrl`.
 */
const numbersIn = (kinds: object) => Object.values(kinds).filter((kind) => typeof kind === 'number');

/** All that can stand in a history, each with the same under all keys. */
function* messages(value: unknown, words: unknown): Generator<[type: number, objectName: string, body: Json]> {
  const extra = { '*': value, words };
  for (const ctrl of numbersIn(PrivateMessageCtrlType)) yield [1, 'QV:PrivateCtrlMsgPC', { ctrl, target: '7', extra }];
  for (const ctrl of numbersIn(GroupMessageCtrlType)) yield [3, 'QV:GroupCtrlMsgPC', { ctrl, target: '7', extra }];
  const said = { content: words, title: words, digest: words, jumpUri: words, splash: words };
  for (const name of ['QV:LikeMsg', 'QV:FollowMsg', 'QV:ArticleMsg', 'QV:VoiceMsg'])
    yield [1, name, { ...said, remote_url: words, duration: value, extra }];
  // The `RC:` messages carry `extra` as a JSON string, unlike the ones above, which carry it as an
  // object.
  yield [1, 'RC:TxtMsg', { ...said, extra: JSON.stringify(extra) }];
  yield [1, 'RC:ImgMsg', { imageUri: words, extra: JSON.stringify(extra) }];
}

/** As the message service reads it; nothing where it can't. */
function contentOf(objectName: string, body: Json, user: Json) {
  // Stands outside the `try`: a custom message that makes its decoder throw fails the test, while
  // a failure on an `RC:` message only leaves it without content.
  if (!objectName.startsWith('RC:')) return decodeCustomMessageContent(objectName, { body, user });
  try {
    return decodeContent(objectName, { ...body, user });
  } catch {
    return undefined;
  }
}

// The last case gives no `words`, so they default to `value` and a record stands wherever text is
// expected. 1e308 is still finite, but multiplied by 10 it becomes Infinity.
test.each<[what: string, value: unknown, words?: unknown]>([
  ['numbers beyond counting', 1e308, '1e308'],
  ['less than nothing', -1, ''],
  ['records', { '*': 1, words: '在吗' }],
])('a chat can be drawn whatever its messages hold: %s', async (_, value, words = value) => {
  const user = { id: `${STRANGER}`, name: String(words), portrait: String(words), extra: '{"local_user_ver":4}' };
  for (const [conversationType, objectName, body] of messages(value, words)) {
    const content = contentOf(objectName, body, user);
    const about = { conversationType, targetId: `${STRANGER}`, senderUserId: `${STRANGER}`, messageUId: 'u' };
    // Not wrapped in `expect`, but an error while composing rejects here and fails the test just
    // the same.
    const row = await compositeImMsgFromHistoryMsg({ ...about, objectName, content, sentTime: 1 } as ImMessage);
    if (!row) continue;
    expect(() => render(<MessageRow row={row} chat={chat} />)).not.toThrow();
    // Testing Library cleans up by itself only after a whole test; within this loop the rendered
    // rows would pile up in the document.
    cleanup();
  }
});
