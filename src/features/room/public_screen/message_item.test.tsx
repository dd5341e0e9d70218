import { render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { GiftModel } from '#/model/gift';
import { UserLevelChangedModel } from '#/model/level';
import * as rows from '#/model/live_room_msg';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { WishListModel } from '#/model/wish_list';
import { RowRoom } from './message_frame';
import { MessageItem } from './message_item';

const host = new UserInfo({ id: 1, nick: '红娘', gender: Gender.female });
const man = new UserInfo({ id: 2, nick: '陈默', gender: Gender.male });
const newcomer = new UserInfo({ id: 3, nick: '小鹿', gender: Gender.female, userFlag: 2 });
const viewer = new UserInfo({ id: 9, nick: '我', gender: Gender.male });
const rose = new GiftModel({ id: 4, name: '玫瑰', price: 10 });
const LEVEL = /^0(?=\D)/;

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

/** What a row says to a viewer, or to the host. */
const read = (...row: Parameters<typeof draw>) => draw(...row).replace(LEVEL, '');

function draw(row: rows.LiveRoomMsgBase, me = viewer, about: Partial<RoomInfo> = {}) {
  Dadavav.instance.currentLogonUser = me;
  const room = new RoomInfo({ roomId: 'r1', roomType: 'LIVE', owner: 1, creator: host, ...about });
  const { container, unmount } = render(
    <RowRoom value={room}>
      <MessageItem row={row} />
    </RowRoom>,
  );
  const text = container.textContent;
  unmount();
  return text;
}

const by = (fromUser: UserInfo) => ({ fromUser, time: 0 });
const enter = (jumpSource: string, inviteSource = '', about: Partial<UserInfo> = {}) =>
  new rows.LiveRoomMsgJoinRoom({ ...by(new UserInfo({ ...man, ...about })), jumpSource, inviteSource });
const join = (guest: UserInfo, about = {}) => new rows.LiveRoomMsgJoinLive({ ...by(guest), ...about });
const give = (giftAnimation: number) =>
  new rows.LiveRoomMsgSendGift({
    ...by(man),
    targetUser: host,
    gift: new GiftModel({ ...rose, giftAnimation }),
    count: 9,
  });
const lottery = (about: object) => new rows.LiveRoomMsgLottery({ ...by(man), gift: rose, ...about });
const recharge = (about: object) => new rows.LiveRoomMsgRecharge({ ...by(man), ...about });
const wish = (changedType: number) =>
  new rows.LiveRoomMsgWishListStatusChanged({ ...by(host), changedType, wish: new WishListModel({ finisher: man }) });
const medal = { name: '星光' };
const reach = (brings: object) =>
  new rows.LiveRoomMsgUserDataChanged({
    ...by(man),
    levelChanged: UserLevelChangedModel.fromJson({ level: 25, ...brings }),
  });
const privately = { roomType: 'PRIVATE' };

test.each<[expected: string, row: rows.LiveRoomMsgBase, me?: UserInfo, room?: Partial<RoomInfo>]>([
  ['[小程序]陈默：你好', new rows.LiveRoomMsgChatText({ ...by(man), text: '你好', source: 'weapp' })],
  ['陈默：你好', new rows.LiveRoomMsgChatText({ ...by(man), text: '你好', source: 'qmapp' })],
  ['陈默 进入直播间', enter('invite', 'live_automatic')],
  ['陈默 通过自动邀请进入直播间', enter('invite', 'live_automatic'), host],
  ['陈默 进入直播间', enter('invite', 'elsewhere'), host],
  ['陈默 通过直播大厅进入直播间', enter('hall', 'friend'), host],
  ['陈默 通过上麦提醒进入直播间', enter('reminder', 'join_live'), host],
  ['陈默 进入直播间（我自己）', enter('hall'), man],
  ['陈默 (北京|28岁) 进入直播间', enter('', '', { location: '北京市朝阳区', age: 28 })],
  ['陈默 (北京) 进入直播间', enter('', '', { location: '北京市朝阳区', age: 999 })],

  ['陈默  上麦了', join(man)],
  ['陈默 已恢复连麦', join(man, { republish: true })],
  ['陈默  使用专属体验券上麦，前1分钟免费', join(man, { useFreeTicket: true }), host, privately],
  ['陈默  上麦了', join(man, { useFreeTicket: true }), host],
  ['小鹿  上麦了', join(newcomer)],
  ['小鹿  上麦了 修改性别', join(newcomer), host],
  ['小鹿  上麦了', join(new UserInfo({ ...newcomer, userFlag: 6 })), host],
  ['小鹿  上麦了', join(new UserInfo({ ...newcomer, role: 1 })), host],
  ['陈默已下麦 举报该用户', new rows.LiveRoomMsgOffLive(by(man))],

  ['陈默 送给 红娘 玫瑰 x9', give(3)],
  ['陈默 送给 红娘 玫瑰 x9，无法播放该类型礼物动画，请升级最新版本', give(4)],
  [
    '陈默 送给 红娘 手绘礼物（价值52钻)',
    new rows.LiveRoomMsgSendScrawlGift({ ...by(man), targetUser: host, price: 52 }),
  ],
  ['系统消息：陈默 玩了1次甜蜜转盘，获得神秘大奖 玫瑰(10钻石)', lottery({ prizeType: 1 })],
  [
    '系统消息：陈默 玩了10次甜蜜转盘，获得 2个玫瑰(10钻石)等一堆礼物和20转盘积分',
    lottery({ giftCount: 2, gameCount: 10, bonusPoint: 20 }),
  ],
  ['陈默在直播间完成 首充任务', recharge({ firstRecharge: 1 })],
  ['陈默在直播间完成 充值6元，获得 ', recharge({ rechargeValue: 6 })],
  ['陈默在直播间完成 充值6元，获得 60钻石', recharge({ firstRecharge: 6, getItemDesc: '60钻石' })],

  ['陈默被禁言，05分00秒后解除封禁', new rows.LiveRoomMsgBan({ ...by(host), forbidUser: man, remaining: 300 })],
  ['陈默 关注了 红娘', new rows.LiveRoomMsgJoinHostGroup(by(man))],
  ['系统消息：你好', new rows.LiveRoomMsgNotice({ ...by(man), text: '你好', jumpText: ' ' })],
  ['任务完成 去看看', new rows.LiveRoomMsgNotice({ text: '任务完成', jumpText: ' 去看看', isSystem: false })],
  [
    '陈默 升到了25级，获得了 星光 与 入场、气泡 特权',
    reach({ medal, right_list: [{ name: '入场' }, { name: '气泡' }] }),
  ],
  ['陈默 升到了25级，获得了 星光 与  特权', reach({ medal })],
  ['', new rows.LiveRoomMsgUserDataChanged(by(man))],

  ['红娘发起了 心愿单 帮助她完成心愿吧！', wish(0)],
  ['月老删除了他的 心愿单 ', wish(1), viewer, { creator: man }],
  ['', wish(2)],
  ['系统消息：陈默 完成了红娘的心愿', wish(3)],
  ['', wish(0), viewer, { creator: undefined }],
])('%s', (expected, row, me, room) => {
  expect(read(row, me, room)).toBe(expected);
});

test('what somebody announces shows his level, and what the house does shows nobody’s', () => {
  const announce = (isSystem: boolean) => draw(new rows.LiveRoomMsgNotice({ ...by(man), text: '中奖了', isSystem }));
  expect([announce(false), announce(true)]).toEqual(['0陈默：中奖了', '系统消息：中奖了']);
});
