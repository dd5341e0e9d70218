/*
 * Gathers the classes that feed the list of conversations into one read-only array. The array
 * holds the classes themselves, not instances, so each can be constructed with the
 * `MessageController` it is to serve.
 */
import { AnonymousMatches } from './anonymous_matches';
import { MarriageCorner } from './card_likes';
import { Clubs } from './clubs';
import type { ConversationSource } from './conversation_source';
import { ExclusiveMembers } from './exclusive_members';
import { Master } from './master';
import type { MessageController } from './message_controller';
import { OfficialNews } from './official_news';
import { ChatNewMessageController } from './paid_greetings';
import { PastCalls } from './past_calls';
import { PeopleAround } from './people_around';
import { RecommendedPeople } from './recommended_people';
import { RelationCounts } from './relation_counts';
import { Relations } from './relations';

/**
 * A constructor that takes the list's controller as its argument. Since `sources` is typed with
 * it, a class whose constructor requires anything more fails to compile there.
 */
export type SourceType<S extends ConversationSource = ConversationSource> = new (list: MessageController) => S;

/** All that adds rows or details to the list of conversations. */
export const sources: readonly SourceType[] = [
  PeopleAround,
  Master,
  ExclusiveMembers,
  ChatNewMessageController,
  AnonymousMatches,
  OfficialNews,
  Clubs,
  Relations,
  RelationCounts,
  PastCalls,
  MarriageCorner,
  RecommendedPeople,
];
