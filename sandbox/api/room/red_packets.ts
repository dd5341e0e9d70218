/*
 * Takes diamonds from the giver and shares them out as gold among people on the mic. All checks
 * come before the spending, the giver is charged before anybody is paid, and the room is told
 * last, with the shares that were really paid.
 */
import { refuse } from '../../refusal';
import { Dice } from '../../world/dice';
import { Ctrl, tellRoom } from '../../world/room_messages';
import type { Answers } from '../answers';
import { roomOf } from './wanted_room';

const LEAST = 20;

/** Diamonds for the users on the mic, paid as gold. The giver gets a share only if there is one for everybody. */
export const redPacketAnswers: Answers = {
  'POST /api/room/send/red_packet': (ask) => {
    const { me, params, world } = ask;
    const room = roomOf(ask);
    const gold = params.int('p_gold');
    const onMic = [...room.seats.values()];
    if (!onMic.some((uid) => uid !== me.id)) throw refuse(1931, '麦上还没有其他人');
    if (gold < LEAST) throw refuse(1932, `最少发送${LEAST}钻石`);
    // The giver sorts to the end, so the cut drops them first: of three on the mic, a "p_num" of 2
    // leaves the giver out.
    const lucky = onMic.sort((a, b) => Number(a === me.id) - Number(b === me.id)).slice(0, params.int('p_num'));
    if (!lucky.length) throw refuse(1933, '请输入要发送红包的个数');
    world.money.spend(me.id, 'diamond', gold, '发红包');
    const shares = divided(gold, lucky.length);
    // With equal highest shares the first one is the lucky one, so only one receiver is marked.
    const best = shares.indexOf(Math.max(...shares));
    const receivers = lucky.map((uid, i) => ({
      user_id: uid,
      receive_count: shares[i] ?? 0,
      lucky: i === best ? 1 : 0,
    }));
    for (const { user_id, receive_count } of receivers)
      world.money.earn(user_id, 'gold', receive_count, '收到红包', me.id);
    const told = { user_id: me.id, send_diamond_count: gold, receiver_list: receivers };
    tellRoom(world, room, Ctrl.RedPackets, told);
    return {};
  },
};

/** At least one for each, the rest at random. */
function divided(gold: number, parts: number): number[] {
  const dice = new Dice(`${gold} ${Date.now()}`);
  const shares = Array.from({ length: parts }, () => 1);
  // Hands out the rest one by one, which keeps the sum exact: 20 among 3 starts as 1, 1, 1 and
  // scatters the other 17.
  for (let left = gold - parts; left > 0; left--) {
    const lucky = dice.int(0, parts - 1);
    shares[lucky] = (shares[lucky] ?? 0) + 1;
  }
  return shares;
}
