import { expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { jumpUtil } from '#/components/open_person';
import { MatchController } from '#/features/match/match_controller';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import type { ImConversation } from '#/platform/im/types';
import { ImConversationItemController } from './conversation_item';
import { ImConversationPrivate } from './models';
import { digestOf, privateLook } from './private_look';

test('a follower with whom the user was matched opens as the stranger that he still is', async () => {
  registry.put(new MatchController()).addUserInMatchList(7, 1, 80);
  const jump = vi.spyOn(jumpUtil, 'jumpToImScreenPage').mockResolvedValue(undefined);
  for (const id of [7, 8])
    await privateLook.open(
      new ImConversationItemController(new ImConversationPrivate(new UserInfo({ id }))),
      'follow_page',
    );
  expect(jump.mock.calls.map(([{ id }, options]) => [id, options?.isMatch])).toEqual([
    [7, true],
    [8, false],
  ]);
});

test('words in colours are read in the list as words', () => {
  const said = Object.assign(new TextMessage('[{"insert":"欢迎"},{"insert":"回来"}]'), { extra: '{"rich":1}' });
  const conversation = { objectName: 'RC:TxtMsg', latestMessageContent: said } as Partial<ImConversation>;
  const row = new ImConversationPrivate(new UserInfo({ id: 7 }), conversation as ImConversation);
  expect(digestOf(row)).toBe('欢迎回来');
});
