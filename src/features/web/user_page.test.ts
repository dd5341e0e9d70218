import { beforeEach, expect, test } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { aboutUser, hasUserPage } from './user_page';

const config = DorvZTConfigManager.instance;
const user = new UserInfo({ id: 8, gender: 2 });
const roomInfo = new RoomInfo({ roomId: 'r1', liveId: 'l1', roomType: 'LIVE', creator: new UserInfo({ id: 5 }) });

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 'S', gender: 1 });
  Object.assign(config, {
    liveroomCardH5Enable: true,
    liveroomCardInInfoCard: true,
    liveroomCardInGiftWall: true,
    liveroomCardH5RoomType: ['LIVE'],
    liveroomCardSendGiftType: -1,
  });
});

test.each([
  ['as a rule', {}, {}, true],
  ['where cards have none', { liveroomCardInInfoCard: false }, {}, false],
  ['about a woman to a man', { isShieldSameGender: true }, {}, true],
  ['about a man to a man', { isShieldSameGender: true }, { user: new UserInfo({ id: 9, gender: 1 }) }, false],
  ['about oneself', { isShieldSelf: true }, { user: new UserInfo({ id: 7 }) }, false],
  ['outside of rooms', {}, { roomInfo: undefined }, false],
  ['in the gifts for one', { liveroomCardSendGiftType: 0 }, { type: 'wall', openType: 0 } as const, true],
  ['in the gifts for all', { liveroomCardSendGiftType: 0 }, { type: 'wall', openType: 1 } as const, false],
])('the small page shows %s', (_, told, asked, shown) => {
  Object.assign(config, { isShieldSameGender: false, isShieldSelf: false, ...told });
  expect(hasUserPage({ type: 'user', user, roomInfo, ...asked })).toBe(shown);
});

test('the page learns whose it is and where, and statistics no session', () => {
  const about = aboutUser({ type: 'wall', user, roomInfo });
  expect(about).toMatchObject({ toUid: 8, anchorId: 5, broadcastId: 'l1', room_type: 'LIVE' });
  expect(ConfigUrlTool.serviceUrl('/p', about)).toContain('sid=S');
  expect(ConfigUrlTool.getUrl('/p', about)).not.toContain('sid');
});
