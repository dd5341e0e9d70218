import { given, member, record, text } from '#/base/record';
import type { RoomInfo } from './room';
import type { UserBase } from './user_base';

/** What the other user is to this one, by the index that messages carry. */
export enum PromptUserRelationship {
  undefined,
  friend,
  guard,
  couple,
  group,
  singleClub,
  follow,
  watched,
}

/** A related user opened a room or joined a mic. `fromJson` reads the message's extra. */
const prompt = <T extends string>(type: T) =>
  record({
    type: given<T>(type),
    user: given<UserBase>(),
    relationship: member(PromptUserRelationship),
    /** Address of a picture. */
    activeUserTag: text(''),
    promptTitle: text(''),
    room: given<RoomInfo>(),
  });

export class PromptMsgCreateLive extends prompt('createLivePromptMsg') {}
export class PromptMsgJoinLive extends prompt('joinLivePromptMsg') {}

export type PromptMsgBase = PromptMsgCreateLive | PromptMsgJoinLive;
