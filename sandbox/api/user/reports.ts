import { refuse } from '../../refusal';
import type { Answers } from '../answers';
import { Params } from '../params';
import { personOf } from '../people';

const ADMINISTRATOR = 8;

export const reportAnswers: Answers = {
  'POST /api/user/profile/report': ({ me, params, world }) => {
    if (!params.text('content')) throw refuse(1701, '请选择举报原因');
    const { session, sid, ss_s, ...report } = params.all;
    world.reports.push({ ...report, from: me.id, to_uid: personOf(world, params.int('to_uid')).id });
  },

  /** What went wrong in the app, or where the log is that somebody asked for. */
  'POST /api/user/profile/report_error': ({ me, params, world }) => {
    if (!params.text('content')) throw refuse(1701, '请填写内容');
    world.reports.push({ error: params.text('content'), from: me.id });
  },

  'POST /api/user/profile/supervisor_op_user': ({ me, params, world }) => {
    if (!(Number(me.user_flag) & ADMINISTRATOR)) throw refuse(403, '没有权限');
    const details = new Params(params.map('op_param'));
    if (params.text('op_type') === 'cut_link') return world.rooms.close(details.text('room_id'));
    const { id } = personOf(world, params.int('to_uid'));
    const reason = details.text('tips');
    world.accounts.bans.set(id, { duration: details.text('prohibit_time', '24小时'), reason, deduct_diamond: 500 });
    world.logOut(id);
  },
};
