import type { RequestJoinLiveUser } from '#/model/invitation';
import type { UserInfo } from '#/model/user';

/** What a room needs of the controller of those who ask its host for the mic. */
export interface MicApplicants {
  requestJoinLive(
    beInvitedByHost: boolean,
    manual: boolean,
    positive: boolean,
    responseToAutoInvite: boolean,
  ): Promise<boolean>;
  onUserRequestJoinLiveInRoom(user: UserInfo, beInvited: boolean): void;
  checkUserHasRequestToJoinLive(uid: number): RequestJoinLiveUser | undefined;
  removeUserById(uid: number): void;
  /** He was accepted, and is there. */
  removeJoinLiveRequestResponseRecord(user: UserInfo): void;
}

/** … and of that of the queue which the server keeps in rooms for chat and auctions. */
export interface MicQueue {
  addUserById(uid: number): Promise<boolean>;
  cancelUserById(uid: number): Promise<boolean>;
  removeUserById(uid: number): Promise<void>;
  /** As the server tells. */
  addUser(user: UserInfo): Promise<void>;
  removeUser(uid: number): void;
}
