import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import type { RoomController } from './room_controller';
import type { RoomFeature } from './room_feature';

/** `extra`: the message's decoded extra. `isHistory`: it was sent before the user joined. */
export type Reaction = (message: RoomMessageCtrl, extra: Json, isHistory: boolean) => unknown;
export type Reactions = Partial<Record<Kind, Reaction>>;

const me = () => String(Dadavav.instance.currentLogonUser?.id);

// Some messages are for everybody in the room, others for one of them.
export const toMe =
  (reaction: Reaction): Reaction =>
  (message, extra, isHistory) =>
    message.target === me() && reaction(message, extra, isHistory);
export const toRoom =
  (reaction: Reaction): Reaction =>
  (message, extra, isHistory) =>
    message.target === message.roomId && reaction(message, extra, isHistory);
export const toRoomOrMe =
  (reaction: Reaction): Reaction =>
  (message, extra, isHistory) =>
    [message.roomId, me()].includes(message.target ?? '') && reaction(message, extra, isHistory);

/** The only messages from before the user came that still have an effect. */
const ALSO_FROM_BEFORE = [Kind.joinChatRoom, Kind.leaveChatRoom, Kind.sendGift];
/** These have no effect when the user was offline as they were sent. */
const OF_THE_MOMENT = [Kind.joinChatRoom, Kind.leaveChatRoom];

/** An error in one reaction is logged, and stops no other. */
export async function react(
  room: RoomController,
  message: RoomMessageCtrl,
  { isHistory = false, isOffline = false } = {},
) {
  const { ctrlType, extraMap = {} } = message;
  if ((isHistory && !ALSO_FROM_BEFORE.includes(ctrlType)) || (isOffline && OF_THE_MOMENT.includes(ctrlType))) return;
  const reactTo = async ({ reactions }: RoomFeature) => {
    try {
      await reactions[ctrlType]?.(message, extraMap, isHistory);
    } catch (error) {
      Logger.error(`${Kind[ctrlType]} failed with ${error}`);
    }
  };
  await Promise.all(room.features.map(reactTo));
}
