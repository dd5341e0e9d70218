import { ClubChat } from '#/features/clubs/club_chat';
import { ClubEffects } from '#/features/clubs/club_effects';
import { ClubTalk } from '#/features/clubs/club_talk';
import { ChatFreeGift } from '#/features/gifts/free/chat_free_gift';
import { ChatTask } from '#/features/greetings/paid/chat_task';
import { ChatIntimacy } from '#/features/intimacy/chat_intimacy';
import { ChatMatching } from '#/features/match/chat_matching';
import { MatchTalk } from '#/features/match/match_talk';
import type { ChatController } from './chat_controller';
import type { ChatFeature } from './chat_feature';
import { ChatPictures } from './chat_pictures';
import { Deliveries } from './deliveries';
import { ChatGifts } from './gifts/chat_gifts';
import { ChatRelation } from './relation/chat_relation';
import { ChatUnlocking } from './relation/unlocking';
import { ChatTips } from './tips/chat_tips';
import { ChatVoices } from './voice/chat_voices';
import { Recorder } from './voice/recorder';

/**
 * `half`: a first greeting in the lower half of a page. `match`: with an anonymous match, until the two have written enough
 * to see who the other is. `club`: with all members of a club.
 */
export type ChatKind = 'full' | 'half' | 'match' | 'club';

export type PartType<P extends ChatFeature = ChatFeature> = new (chat: ChatController) => P;

const voiceParts = [Deliveries, ChatVoices, Recorder];

/** The parts of each kind of chat, beside its messages and its composer. */
export const partsOf: Record<ChatKind, readonly PartType[]> = {
  full: [
    ...voiceParts,
    ChatPictures,
    ChatGifts,
    ChatRelation,
    ChatIntimacy,
    ChatUnlocking,
    ChatTips,
    ChatFreeGift,
    ChatTask,
    ChatMatching,
  ],
  half: [...voiceParts, ChatGifts, ChatRelation, ChatIntimacy, ChatUnlocking, ChatTips, ChatFreeGift],
  match: [MatchTalk, ...voiceParts, ChatGifts, ChatRelation, ChatUnlocking, ChatFreeGift],
  club: [ClubChat, ClubTalk, ClubEffects, ...voiceParts, ChatPictures, ChatGifts, ChatTips],
};
