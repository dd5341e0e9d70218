import { expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { jumpUtil } from '#/components/open_person';
import { MatchController } from '#/features/match/match_controller';
import { UserInfo } from '#/model/user';
import { ImConversationItemController } from './conversation_item';
import { ImConversationPrivate } from './models';
import { privateLook } from './private_look';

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
