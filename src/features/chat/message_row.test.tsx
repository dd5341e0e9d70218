import { render } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { IntimacyLevelModel } from '#/model/level';
import { DeltaData } from '#/model/rich_text';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import type { ChatController } from './chat_controller';
import { MessageRow } from './message_row';
import {
  ImMessageIntimacyUpgrade,
  type ImMessageRow,
  ImMessageUnifyTips,
  ImPrivateChatMakeFriendsMessage,
  ImPrivateChatTipMessage,
} from './messages';

const anna = new UserInfo({ id: 7 });
const rcMsg = { sentTime: Date.now() } as ImMessage;
const chat = { about: { kind: 'full' }, part: () => undefined } as unknown as ChatController;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 8, gender: 1, role: 0 });
  DorvZTConfigManager.instance.intimacyLevelList = [new IntimacyLevelModel({ level: 1, title: '初识' })];
});

test.each<[row: ImMessageRow, isSeen: boolean]>([
  [new ImMessageIntimacyUpgrade({ sender: anna, rcMsg, showDateTime: true, level: 1 }), true],
  [new ImMessageIntimacyUpgrade({ sender: anna, rcMsg, showDateTime: true, level: 9 }), false],
  [new ImPrivateChatMakeFriendsMessage({ sender: anna, rcMsg, showDateTime: true, msgType: 1 }), false],
  [new ImMessageUnifyTips({ sender: anna, rcMsg, sendData: [new DeltaData({ insert: ' ' })] }), false],
  [new ImPrivateChatTipMessage({ sender: anna, rcMsg, tips: '' }), false],
])('a notice without words for its reader leaves no time behind %#', (row, isSeen) => {
  const { container } = render(<MessageRow row={row} chat={chat} />);
  expect(!!container.textContent).toBe(isSeen);
});
