import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { ZTConfigLiveRoomToolInfo } from '#/model/room_tools';
import { UserInfo } from '#/model/user';
import { TesMarBadge } from '#/plugins/tesmar_badge/tesmar_badge';
import { testRoom } from '../test_room';
import { BottomBar } from './bottom_bar';

test.each([
  ['SEVENROOM', 1, '分享 消息 礼物 工具箱'],
  ['SEVENROOM', 0, '任务中心 红包 分享 消息 礼物'],
  ['VOICE', 1, '任务中心 红包 表情 分享 消息 礼物'],
])('what stands in the box of a %s room has no button beside it (%i)', (roomType, onoff, buttons) => {
  vi.spyOn(TesMarBadge, 'updateBadgeCount').mockResolvedValue(undefined);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  DorvZTConfigManager.instance.liveRoomZtConfigToolsInfo = ZTConfigLiveRoomToolInfo.fromJson({ onoff });
  const { getAllByRole } = render(<BottomBar room={testRoom({ roomId: 'r1', roomType })} />);
  const names = getAllByRole('button').map((button) => button.getAttribute('aria-label'));
  expect(names.join(' ')).toBe(buttons);
});
