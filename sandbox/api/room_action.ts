import { cardAnswers } from './room/cards';
import { invitationAnswers } from './room/invitations';
import { liveStateAnswers } from './room/live_state';
import { managementAnswers } from './room/management';
import { micAnswers } from './room/mic';
import { moderationAnswers } from './room/moderation';
import { redPacketAnswers } from './room/red_packets';
import { entryAnswers } from './room/rooms';
import { sayLoveAnswers } from './room/say_love';
import { stickerAnswers } from './room/stickers';

/** All that the app asks the server about live rooms. */
export const roomAnswers = [
  entryAnswers,
  liveStateAnswers,
  micAnswers,
  invitationAnswers,
  cardAnswers,
  moderationAnswers,
  managementAnswers,
  redPacketAnswers,
  stickerAnswers,
  sayLoveAnswers,
];
