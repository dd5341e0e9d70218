import { Logger } from '#/base/logger';
import { isMap } from '#/base/record';
import { subscribeZTMessage } from '#/control/sdk/conn_sdk';

/** What the server tells the people of a room through the long connection. */
export const RoomSubscribeAgent = {
  /** Hears the messages of a room that carry this code, each as the text it came as. The result ends it. */
  subscribe(roomId: string, code: number, handler: (text: string) => void): () => void {
    return subscribeZTMessage(roomId, (text) => {
      if (codeOf(text) === code) handler(text);
    });
  },
};

function codeOf(text: string): number | undefined {
  try {
    const { body } = JSON.parse(text);
    return isMap(body) ? Number(body.ctrl) : undefined;
  } catch (error) {
    Logger.error(`a message of the room was left out: ${error}`);
  }
}
