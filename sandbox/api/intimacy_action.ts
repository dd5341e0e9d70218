/*
 * Answers calls about the affinity of two users and lets them swap WeChat numbers. ownPair reads
 * the pair from the request and refuses outsiders before world.affinities is touched. The swap
 * takes two calls, one from each side, with the numbers left so far kept in the affinities in
 * between.
 */
import { Kind } from '../im/messages';
import { refuse } from '../refusal';
import { PrivateCtrl } from '../world/private_messages';
import type { Answers, Ask } from './answers';
import { Params } from './params';
import { checkHeard } from './user/messages';

export const intimacyAnswers: Answers = {
  'GET /api/user/affinity/get': (ask) => ask.world.affinities.of(...ownPair(ask), ask.me.id),

  'POST /api/user/affinity/list': ({ me, params, world }) => ({
    list: ((params.all.uids ?? []) as Record<string, unknown>[]).map((pair) =>
      world.affinities.of(...ownPair({ me, params: new Params(pair) }), me.id),
    ),
  }),

  'GET /api/user/affinity/play_animate': (ask) => ask.world.affinities.show(...ownPair(ask), ask.me.id),

  'GET /api/user/affinity/get_wechat': ({ me, world }) => ({ wechat: world.affinities.numberOf(me.id) }),

  /** Asks the other user for a WeChat number. Once both have left one, each sees the other's. */
  'POST /api/user/affinity/save_wechat': (ask) => {
    const number = ask.params.text('wechat');
    if (!/^[-\w]{5,20}$/.test(number)) throw refuse(1801, '请输入正确的微信号');
    const { me, world } = ask;
    const pair = ownPair(ask);
    const other = pair[0] === me.id ? pair[1] : pair[0];
    // Stands before leaveNumber, so that if it throws no number is stored.
    checkHeard(ask, Kind.Private, other);
    world.affinities.leaveNumber(...pair, me.id, number);
    const theirs = world.affinities.numberLeft(...pair, other);
    const tell = (from: number, to: number, ctrl: number, extra: object) =>
      world.messages.sendPrivate(from, to, 'QV:PrivateCtrlMsgPC', { ctrl, extra });
    // The first of the two to save a number ends here: the other gets the request and the caller a
    // tip that it was received.
    if (!theirs) {
      tell(me.id, other, PrivateCtrl.WechatRequest, { target_uid: other });
      return tell(other, me.id, PrivateCtrl.ChatTip, { tips: '收到你的交换微信申请，同意后就能看到彼此的微信号' });
    }
    const card = (wechat: string) => ({ copy_content: wechat, full_content: `我的微信号：${wechat}` });
    // Each card goes out in the name of the number's owner, so both chats show the partner's
    // number as a message from the partner.
    tell(me.id, other, PrivateCtrl.PartialCopy, card(number));
    tell(other, me.id, PrivateCtrl.PartialCopy, card(theirs));
  },
};

/**
 * The order female, male is kept for the affinities, so the caller may be either entry. The same
 * id twice is refused.
 */
function ownPair({ me, params }: Pick<Ask, 'me' | 'params'>): [female: number, male: number] {
  const [female, male] = [params.int('female_uid'), params.int('male_uid')];
  if (female === male || ![female, male].includes(me.id)) throw refuse(403, '只能查询自己的亲密值');
  return [female, male];
}
