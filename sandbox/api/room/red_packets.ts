import { refuse } from '../../refusal';
import { Dice } from '../../world/dice';
import { Ctrl, tellRoom } from '../../world/room_messages';
import type { Answers } from '../answers';
import { roomOf } from './wanted_room';

/** Diamonds for those on the mic. */
export const redPacketAnswers: Answers = {
  'POST /api/room/send/red_packet': (ask) => {
    const { me, params, world } = ask;
    const room = roomOf(ask);
    const gold = params.int('p_gold');
    const others = [...room.seats.values()].filter((uid) => uid !== me.id).slice(0, params.int('p_num'));
    if (!others.length) throw refuse(1931, '麦上还没有其他人');
    if (gold < others.length) throw refuse(1932, '红包金额太小');
    world.money.spend(me.id, 'diamond', gold, '发红包');
    const shares = divided(gold, others.length);
    const receivers = others.map((uid, i) => ({
      ...{ user_id: uid, receive_count: shares[i] ?? 0 },
      lucky: shares[i] === Math.max(...shares) ? 1 : 0,
    }));
    for (const { user_id, receive_count } of receivers)
      world.money.earn(user_id, 'diamond', receive_count, '收到红包', me.id);
    const told = { user_id: me.id, send_diamond_count: gold, receiver_list: receivers };
    tellRoom(world, room, Ctrl.RedPackets, told);
    return {};
  },
};

/** At least one for each, the rest as it falls. */
function divided(gold: number, parts: number): number[] {
  const dice = new Dice(`${gold} ${Date.now()}`);
  const shares = Array.from({ length: parts }, () => 1);
  for (let left = gold - parts; left > 0; left--) {
    const lucky = dice.int(0, parts - 1);
    shares[lucky] = (shares[lucky] ?? 0) + 1;
  }
  return shares;
}
