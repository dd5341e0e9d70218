/*
 * Answers the app's questions about withdrawals, contracts and apprentices from the state of the
 * sample world. A handler either returns its data or throws a refusal with a code and a text for
 * the user. What is told about apprentices comes from one list, which is empty for users without a
 * role.
 */
import { refuse } from '../../refusal';
import { type Answers, type Ask, always } from '../answers';

/** Withdrawing what was earned, and matchmakers with their apprentices. */
export const earningAnswers: Answers = {
  'POST /api/payment/withdraw_config': always([
    '1. 首次提现满10元即可申请，之后每次满20元。',
    '2. 每天可申请一次，审核通过后1至3个工作日到账。',
    '3. 提现账户须与实名认证信息一致。',
  ]),

  'GET /api/user/matchmaker/hn_apply_withdraw_check': ({ me, world }) => ({
    status: world.withdrawals.unsupervised.has(me.id) ? 0 : 1,
  }),
  'POST /api/payment/vozAvev_contract': ({ me, world }) => {
    if (me.role !== 1) throw refuse(403, '仅红娘月老可签约');
    world.rewards.contracts.add(me.id);
  },
  'POST /api/payment/query_contract_info': ({ me, world }) => ({
    is_permission: me.role === 1,
    is_contract: world.rewards.contracts.has(me.id),
  }),

  /** Women who have hosted a room before. */
  'GET /api/user/activity/hn_recall/export': ({ me, world }) => {
    // Who isn't refused gets no data: that the request succeeds is the whole answer.
    if (me.role === 1 || !world.agreed.has(me.id)) throw refuse(1941, '暂无召回任务');
  },

  'GET /api/user/matchmaker/master_apprentice_tool/verify_show': (ask) => ({ is_show: isMaster(ask) }),
  'GET /api/user/matchmaker/master_apprentice_tool/dynamic_v1': (ask) => ({
    is_show: isMaster(ask),
    dynamic: [{ icon: '/sandbox/icon/graduation-cap.png', detail: `你有${apprenticesOf(ask).length}位学徒等待指导` }],
  }),
  'POST /api/user/matchmaker/slave_unbind/query_total': (ask) => ({ total: apprenticesOf(ask).length }),
};

/** Former guests on the matchmaker's mic, who may become matchmakers. */
const apprenticesOf = ({ me, world }: Ask) => (me.role ? world.rooms.turns.of(me.id) : []);

/**
 * A user without a `role_level` is no master, as NaN fails the comparison. Nor is one of level 3
 * without apprentices.
 */
const isMaster = (ask: Ask) => Number(ask.me.role_level) >= 2 && apprenticesOf(ask).length > 0;
