import { Logger } from '#/base/logger';
import { isMap, type Json } from '#/base/record';
import { subscribeZTMessage } from '#/control/sdk/conn_sdk';
import { RoomSocketModel } from '#/model/win_chance';

/** What to do about a message, by its code. `extra`: what the message carries. */
export type ReactionsByCode = Readonly<Record<number, (extra: Json) => unknown>>;

/** What the server tells the people of a room through the long connection. */
export const RoomSubscribeAgent = {
  /** Listens to the messages of a room. Returns a function that ends it. */
  subscribe(roomId: string, reactions: ReactionsByCode): () => void {
    const listener = (text: string) => {
      try {
        const { body } = JSON.parse(text);
        const hear = isMap(body) ? reactions[Number(body.ctrl)] : undefined;
        const extra: unknown = hear && JSON.parse(RoomSocketModel.fromJson(body).extra || '{}');
        if (isMap(extra) && Object.keys(extra).length) hear?.(extra);
      } catch (error) {
        Logger.error(`a message of the room was left out: ${error}`);
      }
    };
    return subscribeZTMessage(roomId, listener);
  },
};
