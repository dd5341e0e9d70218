import { refuse } from '../../refusal';
import { type Evaluation, labels } from '../../world/evaluations';
import { dateTime } from '../../world/person';
import { type Answers, type Ask, always, page } from '../answers';
import { personOf } from '../people';

export const evaluationAnswers: Answers = {
  'POST /api/user/evaluation/matchmaker/add': ({ me, params, world }) => {
    const matchmaker = personOf(world, params.int('uid'));
    if (!matchmaker.role) throw refuse(1601, '只能评价红娘/月老');
    if (!world.evaluations.may(me.id, matchmaker.id)) throw refuse(1602, '今天已经评价过啦');
    world.evaluations.add({
      matchmaker: matchmaker.id,
      from: me.id,
      type: params.int('type'),
      opportunity: params.int('opportunity'),
      liveId: params.text('live_id'),
      duration: params.int('link_duration'),
      text: params.text('content'),
      labels: params.ids('label_id_list'),
      time: Date.now(),
    });
  },

  'POST /api/user/evaluation/matchmaker/page': (ask) => {
    const type = ask.params.int('type');
    const all = ask.world.evaluations.of(ask.me.id).filter((one) => !type || one.type === type);
    return { list: pageOf(ask, all).map(evaluationRecord) };
  },

  'POST /api/user/evaluation/matchmaker/stat_page': (ask) => ({
    list: pageOf(ask, ask.world.evaluations.byDay(ask.me.id)),
  }),

  'POST /api/user/evaluation/matchmaker/can_eval': ({ me, params, world }) => ({
    can_eval: world.evaluations.may(me.id, params.int('uid')),
  }),

  'POST /api/user/evaluation/matchmaker/score': ({ params, world }) => world.evaluations.score(params.int('uid')),

  'GET /api/user/evaluation/label/list': always({ List: labels.map((label) => ({ ...label, num: 0 })) }),
};

/** The first page is 0 for some of the app, and 1 for some. */
function pageOf<T>({ params }: Ask, list: T[]): T[] {
  const size = params.int('page_size', 20);
  return page(list, Math.max(0, params.int('page_index') - 1) * size, size).items;
}

const evaluationRecord = (one: Evaluation) => ({
  id: one.id,
  uid: one.matchmaker,
  evaluation_uid: one.from,
  type: one.type,
  opportunity: one.opportunity,
  live_id: one.liveId,
  link_duration: one.duration,
  content: one.text,
  label_ids: one.labels.join(','),
  create_time: dateTime(one.time).replace(' ', 'T'),
  label_list: labels.filter(({ id }) => one.labels.includes(id)).map(({ title }) => title),
});
