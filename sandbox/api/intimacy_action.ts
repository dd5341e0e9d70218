import { refuse } from '../refusal';
import type { Answers, Ask } from './answers';
import { Params } from './params';

export const intimacyAnswers: Answers = {
  'GET /api/user/affinity/get': (ask) => ask.world.affinities.of(...ownPair(ask)),

  'POST /api/user/affinity/list': ({ me, params, world }) => ({
    list: ((params.all.uids ?? []) as Record<string, unknown>[]).map((pair) =>
      world.affinities.of(...ownPair({ me, params: new Params(pair) })),
    ),
  }),

  'GET /api/user/affinity/play_animate': (ask) => ask.world.affinities.show(...ownPair(ask)),

  'GET /api/user/affinity/get_wechat': ({ me, world }) => ({ wechat: world.affinities.numberOf(me.id) }),

  'POST /api/user/affinity/save_wechat': (ask) => {
    const number = ask.params.text('wechat');
    if (!/^[-\w]{5,20}$/.test(number)) throw refuse(1801, '请输入正确的微信号');
    ask.world.affinities.leaveNumber(...ownPair(ask), ask.me.id, number);
  },
};

function ownPair({ me, params }: Pick<Ask, 'me' | 'params'>): [female: number, male: number] {
  const [female, male] = [params.int('female_uid'), params.int('male_uid')];
  if (female === male || ![female, male].includes(me.id)) throw refuse(403, '只能查询自己的亲密值');
  return [female, male];
}
