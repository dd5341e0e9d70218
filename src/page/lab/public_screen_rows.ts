import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { ActivityResource } from '#/model/activity_resource';
import { FacialAnimationModel } from '#/model/facial_animation';
import { Gender } from '#/model/gender';
import { GiftModel } from '#/model/gift';
import { UserLevelChangedModel } from '#/model/level';
import { LiveRoomActivityModel, PublicScreenRankModel } from '#/model/live_room_config';
import * as rows from '#/model/live_room_msg';
import { Attributes, DeltaData } from '#/model/rich_text';
import { UserInfo } from '#/model/user';
import { Lover, UserBase } from '#/model/user_base';
import { UserLevelInfo, UserNobleInfo, Vip, VipInfoModel } from '#/model/user_details';
import { WishListModel } from '#/model/wish_list';

const picture = (name: string) => `${settings.server}/sandbox/icon/${name}.png`;

function person(at: number, nick: string, gender: Gender, level: number, more: Partial<UserInfo> = {}) {
  const portrait = `${settings.server}/sandbox/portrait/${100021 + at}.png`;
  const about = { location: '浙江·杭州', age: 26 + at, levelInfo: new UserLevelInfo({ level }) };
  return new UserInfo({ id: at + 1, nick, gender, portrait, ...about, ...more });
}
const noble = (rank: number) => ({ nobleInfo: new UserNobleInfo({ noble: rank }) });
const wearing = (set: Json) => ({ activityResource: ActivityResource.fromJson({ scene: 'live', resource_set: set }) });

const host = person(0, '苏念', Gender.female, 42);
const man = person(2, '陈默', Gender.male, 8);
const newcomer = person(1, '林小鹿', Gender.female, 1, { userFlag: 2 });
export const samples = { host, man, newcomer };

const time = Date.now();
const say = (fromUser: UserInfo, text: string, source?: string) =>
  new rows.LiveRoomMsgChatText({ fromUser, time, text, source });
const enter = (fromUser: UserInfo, jumpSource = '', inviteSource = '') =>
  new rows.LiveRoomMsgJoinRoom({ fromUser, time, jumpSource, inviteSource });
const gift = (name: string, price: number, more: Partial<GiftModel> = {}) =>
  new GiftModel({ id: 4, name, price, ...more });

const tag = { type: 1, text: '周年庆', bg_colors: [0xff7b66f6, 0xffff7aa2], bg_stops: [0, 1] };
const bubble = {
  type: 0,
  outer_border_colors: [0xffffd27a, 0xffff7aa2],
  outer_border_stops: [0, 1],
  inner_border_colors: [0xff6b2a4f, 0xff4a2a6b],
  inner_border_stops: [0, 1],
  bottom_right_decoration: { type: 0, url: picture('cherry-blossom') },
};
const patch = {
  type: 1,
  nine_patch: 'images/level_tag_bg_60_79.png',
  nine_patch_width: 34,
  nine_patch_height: 16,
  nine_patch_center_slice: { left: 8, top: 7, right: 26, bottom: 9 },
};

const words = (insert: string, fontColor: string, event?: string) =>
  new DeltaData({ insert, attributes: new Attributes({ type: 'text', fontSize: 16, fontColor, event }) });

const share = (userInfo: UserInfo, receiveCount: number, lucky = 0) =>
  new rows.PacketReceiverModel({ userInfo, receiveCount, lucky });
const wish = new WishListModel({ giftName: '玫瑰', finisher: man });

/** Every kind of row, by what it shows. */
export const sampleRows: Record<string, rows.LiveRoomMsgBase[]> = {
  公告与欢迎: [new rows.LiveRoomAnnouncement({ time }), new rows.LiveRoomMsgRoomWelcome({ time })],
  聊天: [
    say(man, '晚上好，刚下班，来听听大家聊什么'),
    say(newcomer, '第一次来，请多关照', 'weapp'),
    say(host, '欢迎欢迎，找个舒服的位置坐，想认识台上的嘉宾可以申请上麦哦'),
  ],
  等级与贵族: [
    say(person(3, '橘子汽水', Gender.female, 66), '六十级以后，气泡会发光'),
    say(person(4, '顾北', Gender.male, 72, noble(8)), '侯爵'),
    say(person(5, '沈清欢', Gender.female, 81, noble(16)), '公爵也来听歌'),
    say(person(6, '阿杰爱做饭', Gender.male, 96, noble(32)), '国王驾到，今晚的夜宵我请'),
  ],
  装扮: [
    say(
      person(7, '温如言', Gender.female, 28, wearing({ bubble: [{ bubble_detail: bubble }], tag: [tag] })),
      '春天的气泡',
    ),
    say(
      person(8, '江一舟', Gender.male, 31, wearing({ bubble: [{ bubble_detail: patch }] })),
      '图片做的气泡，边角不变形',
    ),
    say(
      person(9, '小雨不打伞', Gender.female, 12, wearing({ medal: [{ url: picture('sports-medal') }] })),
      '我有一枚勋章',
    ),
  ],
  身份与关系: [
    say(person(10, '暖柚客服', Gender.female, 1, { userFlag: 16 }), '有问题可以找我'),
    say(person(11, '巡查员', Gender.male, 1, { userFlag: 8 }), '请文明交友'),
    say(person(12, '白杨', Gender.male, 25, { guardWho: new UserBase({ uid: 1, nick: '苏念' }) }), '我是守护'),
    say(person(13, '米粒', Gender.female, 25, { lover: new Lover({ uid: 3, nick: '陈默', level: 2 }) }), '我有恋人啦'),
    say(
      person(14, '会员先生', Gender.male, 9, { vipInfo: new VipInfoModel({ vip: new Vip({ status: 1 }) }) }),
      '会员的名字是金色的',
    ),
  ],
  进入直播间: [enter(newcomer, 'invite', 'live_automatic'), enter(man, 'hall'), enter(host)],
  上麦与下麦: [
    new rows.LiveRoomMsgJoinLive({ fromUser: man, time }),
    new rows.LiveRoomMsgJoinLive({ fromUser: man, time, republish: true }),
    new rows.LiveRoomMsgJoinLive({ fromUser: newcomer, time }),
    new rows.LiveRoomMsgOffLive({ fromUser: man, time }),
  ],
  礼物: [
    new rows.LiveRoomMsgSendGift({ fromUser: man, targetUser: host, time, gift: gift('玫瑰', 10), count: 99 }),
    new rows.LiveRoomMsgSendGift({
      fromUser: man,
      targetUser: host,
      time,
      gift: gift('极光', 520, { giftAnimation: 4 }),
    }),
    new rows.LiveRoomMsgSendScrawlGift({ fromUser: man, targetUser: host, time, price: 520 }),
  ],
  表情: [
    new rows.LiveRoomMsgFacialAnimation({
      fromUser: man,
      time,
      picture: picture('face-blowing-a-kiss'),
      animationItem: new FacialAnimationModel({ id: 5 }),
    }),
    new rows.LiveRoomMsgFacialAnimation({
      fromUser: newcomer,
      time,
      picture: picture('game-die'),
      animationItem: new FacialAnimationModel({ id: 1, typ: 1, msgContent: '掷出了骰子' }),
    }),
  ],
  秩序: [
    new rows.LiveRoomMsgBan({ fromUser: host, time, forbidUser: man, remaining: 300 }),
    new rows.LiveRoomMsgKickOut({ fromUser: host, time, kickUser: man }),
    new rows.LiveRoomMsgNotice({
      time,
      text: '今晚八点有才艺大赛，',
      jumpText: '去看看>',
      jumpUri: 'quelvar://com.tesmar.morva/index',
    }),
    new rows.LiveRoomMsgReceptionNewMale({ time, text: '有新的男嘉宾进入，快去欢迎他吧' }),
    new rows.LiveRoomMsgJoinHostGroup({ fromUser: man, time }),
    new rows.LiveRoomRichMsg({
      fromUser: man,
      time,
      data: [words('陈默', '#8FC1FF'), words(' 关注了 ', '#A1FFFA'), words('苏念', '#FFB8C2')],
    }),
  ],
  成长: [
    new rows.LiveRoomMsgUserDataChanged({
      fromUser: man,
      time,
      levelChanged: UserLevelChangedModel.fromJson({
        level: 25,
        medal: { name: '星光勋章' },
        right_list: [{ name: '入场特效' }, { name: '专属气泡' }],
      }),
    }),
    new rows.LiveRoomMsgRecharge({ fromUser: man, time, firstRecharge: 1 }),
    new rows.LiveRoomMsgRecharge({ fromUser: man, time, rechargeValue: 30, getItemDesc: '300钻石和一张上麦卡' }),
    new rows.LiveRoomMsgShareReward({ fromUser: man, time, rewardName: '朵玫瑰', rewardCount: 3 }),
  ],
  转盘与寻宝: [
    new rows.LiveRoomMsgLottery({
      fromUser: man,
      time,
      gift: gift('摩天轮', 520),
      giftCount: 1,
      gameCount: 10,
      bonusPoint: 20,
    }),
    new rows.LiveRoomMsgLottery({ fromUser: man, time, gift: gift('城堡', 5200), prizeType: 1 }),
    new rows.LiveRoomMsgTreasureBox({ fromUser: man, time, recipient: host, gift: gift('抱抱熊', 188) }),
    new rows.LiveRoomMsgUserActivityResult({
      fromUser: man,
      time,
      targetUser: host,
      activeMsg: '和',
      activeReward: '一起点亮了星空',
      msgStyleType: 1,
    }),
    new rows.LiveRoomMsgUserActivityResult({
      fromUser: man,
      time,
      activeMsg: '在周年庆里获得',
      activeReward: '限定头像框',
    }),
  ],
  红包: [
    new rows.LiveRoomMsgSendRedPackets({
      fromUser: host,
      time,
      sendDiamondCount: 66,
      receivers: [share(man, 41, 1), share(newcomer, 25)],
    }),
    new rows.LiveRoomMsgCustomTipInfo({
      time,
      newMessage: '开播红包',
      subContent: '10分钟后',
      jumpUri: 'quelvar://com.tesmar.morva/index',
    }),
    new rows.LiveRoomMsgHeavenlyRedPacket({ time, data: { reward_text: '88元' } }),
  ],
  心愿单: [0, 1, 3].map(
    (changedType) => new rows.LiveRoomMsgWishListStatusChanged({ fromUser: host, time, changedType, wish }),
  ),
  卡片: [
    new rows.LiveRoomActivityMsgTip({
      time,
      activity: new LiveRoomActivityModel({
        title: '七夕星河',
        content: '今晚送出鲜花，和TA一起点亮属于你们的星座',
        tag: picture('sparkles'),
        bottomBtnIcon: picture('right-arrow'),
      }),
    }),
    new rows.LiveRoomCustomWidgetMsg({
      time,
      rank: new PublicScreenRankModel({ rankList: [host, new UserInfo()], rankJumpType: 0 }),
    }),
  ],
};
