import { afterEach, expect, test } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { UserVipModel } from '#/model/user_base';
import { testRoom } from '../test_room';
import { getCostText, getJoinLiveBtnText, getRequestTerms } from './join_live_texts';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

const { male, female } = Gender;

test.each<
  [
    gender: Gender,
    roomType: string,
    linkMoney: number,
    linkCard: number,
    vip: object,
    text: string,
    cost: string,
    terms?: string,
  ]
>([
  [female, 'LIVE', 20, 0, {}, '免费相亲', '', '红娘同意后上麦'],
  [female, 'VOICE', 20, 0, {}, '申请上麦', ''],
  [male, 'LIVE', 20, 3, {}, '免费相亲', ' 剩余上麦卡×3', '红娘同意后上麦，用掉1张上麦卡'],
  [male, 'LIVE', 20, 0, {}, '申请相亲', ' 钻石x20', '红娘同意后上麦，需要20钻石'],
  [male, 'LIVE', 20, 0, { num: 1 }, '免费相亲', '免费上麦', '红娘同意后上麦'],
  [male, 'LIVE', 20, 0, { num: 1, expire: 1 }, '申请相亲', ' 钻石x20', '红娘同意后上麦，需要20钻石'],
  [male, 'LIVE', 0, 0, {}, '免费相亲', ''],
  [male, 'PRIVATE', 20, 0, { duration: 5 }, '免费相亲', ' 钻石x20'],
  [male, 'PRIVATE', 20, 3, {}, '申请相亲', ' 剩余上麦卡×3'],
  [male, 'SEVENROOM', 0, 0, {}, '免费上麦', ''],
  [male, 'SEVENROOM', 30, 0, {}, '申请上麦', ' 钻石x30'],
  [male, 'PRIVATEVOICE', 0, 0, {}, '申请相亲', ''],
])('gender %d in %s for %d with %d cards and %o', (gender, roomType, linkMoney, linkCard, vip, text, cost, terms) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender });
  const room = testRoom({ roomId: 'r1', roomType, linkMoney, linkCard });
  room.membership.vipAccount = new UserVipModel(vip);
  expect([getJoinLiveBtnText(room), getCostText(room)]).toEqual([text, cost]);
  if (terms) expect(getRequestTerms(room)).toBe(terms);
});
