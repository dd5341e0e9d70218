import { expect, test } from 'vitest';
import { settings } from '#/config/settings';
import { PrivateMessageCtrlType as Kind } from './ctrl_types';
import { maySendPrivately } from './private_senders';

test.each<[kind: Kind, house: boolean, anybody: boolean]>([
  [Kind.inviteJoinLiveRoom, true, true],
  [Kind.h5Share, true, true],
  [Kind.commonActivityAlert, true, false],
  [Kind.randomRedPacketReward, true, false],
  [Kind.userDataChanged, true, false],
  [Kind.deleteRcMessage, true, false],
  [999 as Kind, true, false],
])('a private message of kind %i comes from the house: %s, from anybody: %s', (kind, house, anybody) => {
  const from = (senderUserId: number | string) => maySendPrivately(kind, { senderUserId: String(senderUserId) });
  expect([from(settings.officialAccount), from(100021), from('nobody'), from(0)]).toEqual([
    house,
    anybody,
    false,
    false,
  ]);
});
