import { vi } from 'vitest';
import { expectRequests, me } from '#/api/expect_requests';
import { sources } from '#/api/fetcher';
import { roomAction } from '#/api/room_action';
import { StreamFailure } from './live_state';

const { session } = me;
const beat = 'POST /api/room/heart_beat';
const failure = 'POST /api/room/link/exception_upload';
const states = 'POST /api/room/live/user_state';
const whole = { room_id: 'r1', live_id: 'l1', session, action_token: 'token of r1' };

/** While the configuration wants to hear of it. */
const report = (...about: Parameters<typeof roomAction.doReportLiveStatusException>) => {
  vi.spyOn(sources, 'reportsStreamFailures').mockReturnValue(true);
  return roomAction.doReportLiveStatusException(...about);
};

expectRequests({
  loggedIn: [
    [() => roomAction.doPostHeartBeat('l1', 1, 9), beat, { live_id: 'l1', slot: 1, owner: 9 }],
    [() => roomAction.doPostHeartBeat(' ', null), beat],
    [() => roomAction.doLiveData('r1', 'l1'), 'POST /api/room/live/live_data', whole],
    [() => roomAction.doLiveDataZuridAvuz('r1', 'l1'), 'POST /api/play/live_data', whole],
    [
      () => report(StreamFailure.stopped, 'l1', { streamIds: ['s1', 's2'] }),
      failure,
      { live_id: 'l1', err_type: 2, stream_ids: 's1,s2' },
    ],
    [
      () => report(StreamFailure.player, '', { errorCode: 0, streamIds: [] }),
      failure,
      { live_id: '', err_type: 7, err_code: 0 },
    ],
    [() => roomAction.doReportLiveStatusException(StreamFailure.device, 'l1'), null],
    [
      () => roomAction.doPostMuteStatus('l1', 's1', true, 'r1'),
      'POST /api/room/link/mute_report',
      { live_id: 'l1', stream_id: 's1', mute: 1, action_token: 'token of r1' },
    ],
    [
      () => roomAction.doPostMuteStatus('l1', 's1', false, 'r2'),
      'POST /api/room/link/mute_report',
      { live_id: 'l1', stream_id: 's1', mute: 2, action_token: '' },
    ],
    [() => roomAction.doGetUserLiveInfo(7), states, { uid: '7' }],
    [() => roomAction.doGetUserLiveInfo(0), null],
    [() => roomAction.doGetUserLiveState(7), states, { uid: '7' }],
    [() => roomAction.doGetUsersLiveStates(['7', 8]), states, { uid: '7,8' }],
    [() => roomAction.doGetUsersLiveStates([]), null],
  ],
});
