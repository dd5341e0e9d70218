import { ChatGifts } from '#/components/chat/gifts/chat_gifts';
import { ChatRelation } from '#/components/chat_relation/chat_relation';
import { ChatUnlocking } from '#/components/chat_relation/unlocking';
import { ChatTips } from '#/components/chat_tips/chat_tips';
import { ChatFreeGift } from '#/components/free_gifts/chat_free_gift';
import { ChatIntimacy } from '#/components/intimacy/chat_intimacy';
import { MatchTalk } from '#/components/match/match_talk';
import { ChatTask } from '#/components/paid_greetings/chat_task';
import { ClubChat } from '#/control/clubs/club_chat';
import { ClubEffects } from '#/control/clubs/club_effects';
import { ClubTalk } from '#/control/clubs/club_talk';
import { ChatMatching } from '#/control/match/chat_matching';
import type { ChatController } from './chat_controller';
import type { ChatFeature } from './chat_feature';
import { ChatPictures } from './chat_pictures';
import { Deliveries } from './deliveries';
import { ChatVoices } from './voice/chat_voices';
import { Recorder } from './voice/recorder';

/**
 * `half`: a few words to somebody new, over the lower half of a page. `match`: with a stranger, until the two have told each
 * other enough to see who the other is. `club`: with all of its members.
 */
export type ChatKind = 'full' | 'half' | 'match' | 'club';

export type PartType<P extends ChatFeature = ChatFeature> = new (chat: ChatController) => P;

/** Without these nobody talks. */
const spoken = [Deliveries, ChatVoices, Recorder];

/** What each kind of chat has beside its messages and its composer. */
export const partsOf: Record<ChatKind, readonly PartType[]> = {
  full: [
    ...spoken,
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
  half: [...spoken, ChatGifts, ChatRelation, ChatIntimacy, ChatUnlocking, ChatTips, ChatFreeGift],
  match: [MatchTalk, ...spoken, ChatGifts, ChatRelation, ChatUnlocking, ChatFreeGift],
  club: [ClubChat, ClubTalk, ClubEffects, ...spoken, ChatPictures, ChatGifts, ChatTips],
};
