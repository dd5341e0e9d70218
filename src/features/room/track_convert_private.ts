import { action, click, me, onChange, visit } from '#/control/track/event';
import { Gender } from '#/model/gender';
import { RoomAgent } from './room_agent';

const gender = () => (me().gender === Gender.male ? 'male' : 'female');

/** About the user who asks for a private room, and whether that was on the mic of the present one. */
function asker() {
  const room = RoomAgent.getLatestJoinRoom();
  return {
    ...(room && {
      scene: room.role === 'audience' ? 'offlive' : 'onlive',
      action_token: room.actionAgent.actionToken,
    }),
    gender: gender(),
    role: me().role,
  };
}

interface Appointment {
  uids: number[];
  isOnMic: boolean;
  role: number;
  actionToken: string;
}

/** A live room becomes a private one. */
export const TrackConvertPrivate = {
  trackOnAppointmentClick: click('on_appointment', asker),
  trackAddFriendAppointmentClick: click('add_friend_appointment', asker),
  trackListApplyAppointmentClick: click('list_apply_appointment', asker),
  trackToolAppointmentClick: click('tool_appointment', asker),
  trackAppointmentSuccessClick: action('appointment_success', ({ uids, isOnMic, role, actionToken }: Appointment) => ({
    uids,
    scene: isOnMic ? 'onlive' : 'offlive',
    role,
    gender: gender(),
    action_token: actionToken,
  })),
};

/** What matchmakers are offered for it. Each user about whom it is offered is told once. */
export const TrackPrivateRewardMaidian = {
  trackMakerConvertPrivatePopShow: onChange(
    (_seconds: number, uid: number) => uid,
    visit('maker_convert_private_pop_show', (duration: number, uid: number) => ({ duration, fromUid: uid })),
  ),
  trackMakerConvertPrivatePopClick: click('maker_convert_private_pop_click'),
};
