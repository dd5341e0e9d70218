import type { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { convertToBool, decodeExtraJson } from '#/utils/common_util';
import { Dadavav } from '#/utils/dadavav';
import type {
  GroupMessageCtrlType,
  PrivateMessageCtrlType,
  RoomMessageCtrlType,
  SystemMessageCtrlType,
} from './ctrl_types';

/** Messages as the app's parts get them: each with its sender's profile, told apart by `type`. */
interface Classified<T extends string> {
  readonly type: T;
  readonly sender: UserInfo;
  readonly rcMsg: ImMessage;
}

/** What a control message says. */
interface Ctrl<K> {
  readonly ctrlType: K;
  /** Whom or what it concerns. */
  readonly target?: string;
  /** Its parameters, as the JSON text of an object. */
  readonly extra?: string;
}

interface Sent {
  /** In milliseconds. */
  readonly sentTime: number;
}

export interface PrivateMessageChat extends Classified<'chat'>, Sent {}
export interface PrivateMessageCtrl extends Classified<'ctrl'>, Sent, Ctrl<PrivateMessageCtrlType> {}
/** Of a kind that this app doesn't know; it stays in the conversation. */
export interface PrivateMessageUnsupported extends Classified<'unsupported'>, Sent {}
export type PrivateMessage = PrivateMessageChat | PrivateMessageCtrl | PrivateMessageUnsupported;

export interface GroupMessageChat extends Classified<'chat'> {}
export interface GroupMessageCtrl extends Classified<'ctrl'>, Ctrl<GroupMessageCtrlType> {}
export interface GroupMessageUnsupported extends Classified<'unsupported'> {}
export type GroupMessage = GroupMessageChat | GroupMessageCtrl | GroupMessageUnsupported;

export interface SystemMessageChat extends Classified<'chat'> {}
/** Without `rcMsg` it came through the long connection. */
export interface SystemMessageCtrl extends Omit<Classified<'ctrl'>, 'rcMsg'>, Ctrl<SystemMessageCtrlType> {
  readonly rcMsg?: ImMessage;
}
export type SystemMessage = SystemMessageChat | SystemMessageCtrl;

/** From the chat room of a club. */
export interface CornerChatRoomMessage {
  readonly sender: UserInfo;
  readonly rcMsg: ImMessage;
}

interface RoomFields extends Sent {
  readonly roomId: string;
  readonly sender: UserInfo;
  readonly rcMsg: ImMessage;
}

/** A room message whose parameters are read once. */
abstract class RoomMessageWithExtra {
  readonly roomId: string;
  readonly sender: UserInfo;
  readonly sentTime: number;
  readonly rcMsg: ImMessage;
  /** Absent without an `extra`, empty where that cannot be read. */
  readonly extraMap?: Record<string, unknown>;

  constructor(
    { roomId, sender, sentTime, rcMsg }: RoomFields,
    readonly extra?: string,
  ) {
    this.roomId = roomId;
    this.sender = sender;
    this.sentTime = sentTime;
    this.rcMsg = rcMsg;
    if (extra) this.extraMap = decodeExtraJson(extra);
  }

  get liveId(): string {
    return String(this.extraMap?.live_id ?? '');
  }

  /** Ids of the users it is meant for; empty means nobody in particular. */
  get toUids(): number[] {
    const ids = this.extraMap?.to_uids;
    return Array.isArray(ids) ? ids.map(Number) : [];
  }
}

export class RoomMessageChat extends RoomMessageWithExtra {
  readonly type = 'chat';
  readonly content: string;

  constructor({ content, extra, ...fields }: RoomFields & { content: string; extra?: string }) {
    super(fields, extra);
    this.content = content;
  }
}

export class RoomMessageCtrl extends RoomMessageWithExtra {
  readonly type = 'ctrl';
  readonly ctrlType: RoomMessageCtrlType;
  readonly target?: string;

  constructor({ ctrlType, target, extra, ...fields }: RoomFields & Ctrl<RoomMessageCtrlType>) {
    super(fields, extra);
    this.ctrlType = ctrlType;
    this.target = target;
  }

  get visibleToAll(): boolean {
    return convertToBool(this.extraMap?.visible_to_all);
  }

  /** False for what only others have to act on. */
  get needCurrentUserHandle(): boolean {
    const me = Dadavav.instance.currentLogonUser?.id;
    if (this.visibleToAll || this.target === this.roomId) return true;
    return me !== undefined && (this.toUids.includes(me) || this.target === String(me));
  }
}

export interface RoomMessageUnsupported extends RoomFields {
  readonly type: 'unsupported';
  readonly liveId: string;
}

export type RoomMessage = RoomMessageChat | RoomMessageCtrl | RoomMessageUnsupported;
