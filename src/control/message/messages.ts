import { isMap } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import type { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { convertToBool } from '#/utils/common_util';
import type {
  GroupMessageCtrlType,
  PrivateMessageCtrlType,
  RoomMessageCtrlType,
  SystemMessageCtrlType,
} from './ctrl_types';

/** A message with its sender's profile, told apart by `type`. */
export interface Classified<T extends string> {
  readonly type: T;
  readonly sender: UserInfo;
  /** In milliseconds. */
  readonly sentTime: number;
  readonly rcMsg: ImMessage;
}

/** Asks the app to do something, or reports an event. */
export interface ClassifiedCtrl<K> extends Classified<'ctrl'> {
  readonly ctrlType: K;
  /** Whom or what it concerns. */
  readonly target?: string;
  /** Its parameters, as the JSON text of an object. */
  readonly extra: string;
}

export type PrivateMessageChat = Classified<'chat'>;
export type PrivateMessageCtrl = ClassifiedCtrl<PrivateMessageCtrlType>;
/** Of a kind that this version doesn't know. It stays in the conversation. */
export type PrivateMessageUnsupported = Classified<'unsupported'>;
export type PrivateMessage = PrivateMessageChat | PrivateMessageCtrl | PrivateMessageUnsupported;

export type GroupMessageChat = Classified<'chat'>;
export type GroupMessageCtrl = ClassifiedCtrl<GroupMessageCtrlType>;
export type GroupMessageUnsupported = Classified<'unsupported'>;
export type GroupMessage = GroupMessageChat | GroupMessageCtrl | GroupMessageUnsupported;

export type SystemMessageChat = Classified<'chat'>;
export type SystemMessageCtrl = ClassifiedCtrl<SystemMessageCtrlType>;
export type SystemMessage = SystemMessageChat | SystemMessageCtrl;

/** From the chat room of a club: chat and control messages alike. */
export type CornerChatRoomMessage = Pick<Classified<'chat'>, 'sender' | 'rcMsg'>;

/** A room message with parameters, which are read once. */
abstract class FromRoom {
  /** Absent without an `extra`, empty where that cannot be read. */
  readonly extraMap?: Record<string, unknown>;

  constructor(
    readonly rcMsg: ImMessage,
    readonly sender: UserInfo,
    readonly extra?: string,
  ) {
    if (extra) this.extraMap = decodeExtraJson(extra);
  }

  get roomId(): string {
    return this.rcMsg.targetId;
  }

  get sentTime(): number {
    return this.rcMsg.sentTime;
  }

  get liveId(): string {
    return String(this.extraMap?.live_id ?? '');
  }

  /** Ids of the users it is meant for; empty if it is for everybody. */
  get toUids(): number[] {
    const ids = this.extraMap?.to_uids;
    return Array.isArray(ids) ? ids.map(Number) : [];
  }
}

export class RoomMessageChat extends FromRoom {
  readonly type = 'chat';

  constructor(
    rcMsg: ImMessage,
    sender: UserInfo,
    readonly content: string,
    extra?: string,
  ) {
    super(rcMsg, sender, extra);
  }
}

export class RoomMessageCtrl extends FromRoom {
  readonly type = 'ctrl';

  constructor(
    rcMsg: ImMessage,
    sender: UserInfo,
    readonly ctrlType: RoomMessageCtrlType,
    readonly target?: string,
    extra?: string,
  ) {
    super(rcMsg, sender, extra);
  }

  get visibleToAll(): boolean {
    return convertToBool(this.extraMap?.visible_to_all);
  }

  /** False if only other users have to react to it. */
  get needCurrentUserHandle(): boolean {
    const me = Dadavav.instance.currentLogonUser?.id;
    if (this.visibleToAll || this.target === this.roomId) return true;
    return me !== undefined && (this.toUids.includes(me) || this.target === String(me));
  }
}

export type RoomMessage = RoomMessageChat | RoomMessageCtrl;

/** Messages name users by their ids or their records. */
export const idIn = (user: unknown) => Number(isMap(user) ? user.id : user) || undefined;
