import { isMap } from '#/base/record';
import { type RelationLevel, relationOf } from '#/model/relation';
import type { ApiResponse } from './api_common';
import { relationLevels } from './relation_levels';

interface User {
  id: number;
}

/** What others are to the logged-in user. */
export class UserRelationshipManager {
  static readonly instance = new UserRelationshipManager();

  readonly #friends = new Set<number>();
  readonly #liked = new Set<number>();
  readonly #levels = new Map<number, number>();
  readonly #joinedRoomOwners = new Set<number>();

  putUserInFriendsMap(user: User) {
    this.#friends.add(user.id);
  }

  removeUserInFriendsMap(uid: number) {
    this.#friends.delete(uid);
  }

  /** Takes over which of these users are friends. Returns whether the answer tells it. */
  learnFriends(uids: readonly number[], answer: ApiResponse): boolean {
    answer.read((areFriends) => {
      for (const uid of uids)
        if (areFriends[uid] === true) this.#friends.add(uid);
        else this.#friends.delete(uid);
    });
    return answer.errorCode === 0 && !!answer.data;
  }

  isFriend(uid: number): boolean {
    return this.#friends.has(uid);
  }

  putUserInLikedUsersMap(user: User) {
    this.#liked.add(user.id);
  }

  /** Asks the server for the relations with these users. Returns whether it has answered. */
  async learnLevels(uids: readonly number[]): Promise<boolean> {
    const answer = await relationLevels.doBatchGetRelationLevel(uids);
    answer?.read(({ relation_map: levels }) => this.putUserRelationLevelMap(isMap(levels) ? levels : {}));
    return answer?.errorCode === 0;
  }

  /** The "relation_map" of an answer, whose keys are user ids. */
  putUserRelationLevelMap(levels: Record<string, unknown>) {
    for (const [uid, level] of Object.entries(levels))
      if (Number(uid) > 0 && Number.isInteger(level)) this.#levels.set(Number(uid), level as number);
  }

  /** As last told by the server. Undefined if it wasn't asked. */
  relationWith(uid: number): RelationLevel | undefined {
    const level = this.#levels.get(uid);
    return level === undefined ? undefined : relationOf(level);
  }

  /** Whether the logged-in user likes this one. */
  async checkLikedTargetUser(uid: number): Promise<boolean> {
    if (this.#liked.has(uid)) return true;
    const level = this.#levels.get(uid) ?? (await relationLevels.doGetRelationWithUser(uid));
    if (level !== undefined) this.#levels.set(uid, level);
    return relationOf(level).isLiked;
  }

  /** Whether the user was greeted in a room of this owner since the login. */
  isJoinRoom(owner: number): boolean {
    return this.#joinedRoomOwners.has(owner);
  }

  joinRoom(owner: number) {
    this.#joinedRoomOwners.add(owner);
  }

  /** At logout. */
  clear() {
    for (const known of [this.#friends, this.#liked, this.#levels, this.#joinedRoomOwners]) known.clear();
  }
}
