import { published } from './effects';
import { Ctrl, tellRoom } from './room_messages';
import { type Room, seatOf } from './rooms';
import { rowsOf } from './table';
import type { Person, World } from './world';

const DIE = 1;

/** What people on the mic can show over their pictures: id, file, and the emoji that stands for it. */
const stickers = rowsOf(`
  ${DIE} | die | game-die
  2 | kiss   | face-blowing-a-kiss
  3 | love   | smiling-face-with-heart-eyes
  4 | hit    | heart-with-arrow
  5 | rose   | rose
  6 | hug    | hugging-face
  7 | shy    | face-with-hand-over-mouth
  8 | laugh  | face-with-tears-of-joy
  9 | hello  | waving-hand
  10 | clap  | clapping-hands
  11 | cheers | clinking-beer-mugs
  12 | cry   | loudly-crying-face`).map(([id, file, emoji]) => {
  const { url: animation, md5 } = published(`sticker-${file}.svga`);
  const isDie = Number(id) === DIE;
  return {
    id: Number(id),
    icon: isDie ? '/sandbox/die/5.png' : `/sandbox/icon/${emoji}.png`,
    animation,
    md5,
    typ: isDie ? 1 : 0,
    pic_url: isDie ? [1, 2, 3, 4, 5, 6].map((result) => `/sandbox/die/${result}.png`) : [],
    msg_content: isDie ? '掷出了' : '',
  };
});

export const stickerList = () => stickers;

/** Throws a die for a user, and shows it to everybody in the room. */
export function throwDie(world: World, room: Room, { id: user_id }: Person, sticker: number): number {
  const dice_result = 1 + Math.floor(Math.random() * 6);
  tellRoom(world, room, Ctrl.Sticker, {
    user_id,
    animation_index: seatOf(room, user_id) ?? -1,
    animation_item: stickers.find(({ id }) => id === sticker),
    animation_result: { dice_result },
  });
  return dice_result;
}
