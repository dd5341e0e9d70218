/*
 * Lists the stickers and throws dice for people in a room.
 */
import { refuse } from '../../refusal';
import { seatOf } from '../../world/rooms';
import { stickerList, throwDie } from '../../world/stickers';
import type { Answers } from '../answers';
import { roomOf } from './wanted_room';

export const stickerAnswers: Answers = {
  'POST /api/room/get/animation_list': () => ({ list: stickerList() }),

  /** In chat rooms listeners can throw a die, too. */
  'POST /api/room/play': (ask) => {
    const { me, params, world } = ask;
    const room = roomOf(ask);
    // Only stickers with typ 1 can be thrown; the others are refused like unknown ids.
    const sticker = stickerList().find(({ id, typ }) => id === params.int('id') && typ === 1);
    if (!sticker) throw refuse(1102, '表情已下架');
    // Compared with undefined, so a seat numbered 0 would still count as one.
    if (seatOf(room, me.id) === undefined && room.kind !== 'ROOMCHAT') throw refuse(1009, '上麦才可以使用表情哦～');
    return { dice_result: throwDie(world, room, me, sticker.id) };
  },
};
