import { refuse } from '../../refusal';
import { cutOff, isAdministrator, lockOut } from '../../world/supervision';
import type { Answers } from '../answers';
import { Params } from '../params';
import { personOf } from '../people';

/** Scenes that need no reason. */
const [MOMENT, COMMENT] = [5, 6];

export const reportAnswers: Answers = {
  'POST /api/user/profile/report': ({ me, params, world }) => {
    const needsReason = ![MOMENT, COMMENT].includes(params.int('report_scene'));
    if (needsReason && !params.text('content')) throw refuse(1701, '请选择举报原因');
    const { session, sid, ss_s, ...report } = params.all;
    world.reports.push({ ...report, from: me.id, to_uid: personOf(world, params.int('to_uid')).id });
  },

  /** An error of the app, also from before the login, or the address of an uploaded log. */
  'POST /api/user/profile/report_error': ({ params, user, world }) => {
    if (!params.text('content')) throw refuse(1701, '请填写内容');
    world.reports.push({ error: params.text('content'), from: user?.id });
  },

  /** For the administrators of the app, and for the matchmaker who has recruited the host. */
  'POST /api/user/profile/supervisor_op_user': ({ me, params, world }) => {
    const person = personOf(world, params.int('to_uid'));
    if (!isAdministrator(me) && person.recommend_uid !== me.id) throw refuse(403, '没有权限');
    const details = new Params(params.map('op_param'));
    const reason = details.text('tips');
    if (params.text('op_type') !== 'cut_link')
      return lockOut(world, person, details.text('prohibit_time', '24小时'), reason);
    const room = world.rooms.get(details.text('room_id'));
    if (room?.owner !== person.id) throw refuse(1001, '直播已结束');
    cutOff(world, room, reason);
  },
};
