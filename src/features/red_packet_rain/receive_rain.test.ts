/*
 * Checks who is shown a rain and its reward. The dialogs are replaced by spies, so the tests only
 * look at whether they would have opened. The reward test varies the room's owner and the lucky
 * flag; the invitation test varies the sender.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { RoomAgent } from '#/features/room/room_agent';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as offers from './rain_offer';
import * as rewards from './rain_reward';
import { receiveRain, receiveRainReward } from './receive_rain';

const ME = 7;

afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

// Each row gives the owner of the joined room, extra fields of the message, and the expected pair:
// whether the tip is heard, and whether the amount is shown.
test.each([
  ['the host of a room', ME, { reward_lucky_flag: 1 }, [true, true]],
  ['a host without luck', ME, {}, [true, false]],
  ['a guest', 1, { reward_lucky_flag: 1 }, [true, false]],
  ['a matchmaker outside of rooms', undefined, { reward_lucky_flag: 1 }, [false, false]],
])('%s hears of the reward, and sees an amount only as a host who won one', async (_, owner, told, expected) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, role: 1 });
  // Without an owner no room is registered, so the handler finds none and stops before the tip.
  if (owner) await RoomAgent.registerRoomController(testRoom({ roomId: 'r', owner }));
  const amount = vi.spyOn(rewards, 'showLiveRoomRedEnvelopes').mockReturnValue();
  const hear = vi.fn();
  emiter.on('show_reward_tip', hear);
  // There is no `reward_svga_url`, so no movie is played and the handler goes straight on to the
  // room.
  const extra = JSON.stringify({ reward_money: '8', ...told });
  await receiveRainReward({ target: String(ME), extra } as PrivateMessageCtrl);
  // Removed before the check, so a failing row leaves no listener for the next one.
  emiter.off('show_reward_tip', hear);
  expect([hear.mock.calls.length > 0, amount.mock.calls.length > 0]).toEqual(expected);
  amount.mockRestore();
});

test('matchmakers see a rain that others announce; one of their own is only counted', () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, role: 1 });
  const offer = vi.spyOn(offers, 'showRedEnvelopesActivity').mockReturnValue();
  const upload = vi.spyOn(maidianApi, 'upload').mockReturnValue();
  const hear = (id: number) =>
    receiveRain({ sender: new UserInfo({ id }), rcMsg: { messageUId: 'm' }, extra: '{"a":1}' } as PrivateMessageCtrl);
  // The sender is the current user, so the handler reports 'same_user' and never reads `extra`.
  hear(ME);
  expect(offer).not.toHaveBeenCalled();
  expect(upload).toHaveBeenCalledWith('judge_rc_result', 'action', {
    rc_msg_id: 'm',
    result: '0',
    reason: 'same_user',
  });
  // Now the message comes from user 1. Its `extra` has a key, which is enough to count as an
  // offer, since missing fields have defaults.
  hear(1);
  expect(offer).toHaveBeenCalledOnce();
});
