import { render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test } from 'vitest';
import { openApp } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { hintsFor } from '#/features/private_room/application_texts';
import { conversionPopup } from '#/features/private_room/going_private/confirm_popup';
import { PrivateRequest } from '#/features/private_room/going_private/private_conversion';
import { MALE } from '#/features/room/seats/empty_seat';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { PrivateRoomJoinLiveConfig } from '#/model/private_room';
import { UserInfo } from '#/model/user';
import { PrivateEmptySeat } from './private_empty_seat';

const config = DorvZTConfigManager.instance;
const { privateRoomJoinLiveConfig: prices, isUseNewTurnPrivate } = config;
afterEach(() => {
  Object.assign(config, { privateRoomJoinLiveConfig: prices, isUseNewTurnPrivate });
  Dadavav.instance.currentLogonUser = undefined;
});

const ME = new UserInfo({ id: 7, gender: Gender.male });
const open = (owner: number) => testRoom({ roomId: 'r1', roomType: 'PRIVATE', owner });
const none = { freePrivateTimes: 0, linkCardCount: 0, freeMinutes: 0 };

test.each<[where: string, show: () => ReactNode, text: string]>([
  ['at the seat', () => <PrivateEmptySeat room={open(1)} design={MALE} />, '×30钻石'],
  ['to who applies', () => hintsFor({ room: open(1).roomInfo, ...none }).hint, '上麦后消耗30钻石/分钟'],
  [
    'to the host',
    () => conversionPopup(open(ME.id).convertPrivateController, new PrivateRequest(ME, [ME], true)),
    '每分钟消耗30钻石',
  ],
])('a minute in private costs what the server says: %s', (_where, show, text) => {
  openApp({ '/': { view: () => null } }, '/');
  Dadavav.instance.currentLogonUser = ME;
  const privateRoomJoinLiveConfig = new PrivateRoomJoinLiveConfig({ privateRoomJoinLiveCost: 30 });
  Object.assign(config, { privateRoomJoinLiveConfig, isUseNewTurnPrivate: true });
  expect(render(show()).container.textContent).toContain(text);
});
