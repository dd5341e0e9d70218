import { Logger } from '#/base/logger';
import { isMap } from '#/base/record';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('com.dorv.besk/connsdk_plugin');

type SceneListener = (content: string) => void;

const GLOBAL = 'global';
const listeners = new Map<string, Set<SceneListener>>();

/** The messages of the long connection, by scene. */
export const ConnsdkPlugin = {
  init() {
    channel.setHandler(async (method, args) => {
      if (method !== 'subscribeMessageCallBack' || !isMap(args)) return;
      for (const listener of [...(listeners.get(String(args.subscribeID)) ?? [])]) tell(listener, String(args.content));
    });
  },

  /** A scene can have several listeners, for example a room and a web page over it. The result removes this one. */
  subscribeMessage(scene: string, listener: SceneListener): () => void {
    const own: SceneListener = (content) => listener(content); // the same function may listen twice
    const others = listeners.get(scene);
    if (others) others.add(own);
    else {
      listeners.set(scene, new Set([own]));
      ask('subscribe', scene);
    }
    return () => {
      const left = listeners.get(scene);
      if (!left?.delete(own) || left.size) return;
      listeners.delete(scene);
      ask('unsubscribe', scene);
    };
  },

  /** Broadcasts to all running apps. */
  subscribeGlobalBroadcast: (listener: SceneListener) => ConnsdkPlugin.subscribeMessage(GLOBAL, listener),
};

function ask(what: 'subscribe' | 'unsubscribe', scene: string) {
  const asked =
    scene === GLOBAL
      ? channel.invoke(`${what}GlobalBroadcast`)
      : channel.invoke(`${what}Message`, { subscribeID: scene });
  asked.catch((error) => Logger.error(`${what} ${scene} failed with ${error}`));
}

/** The other listeners get the message also if one fails. */
function tell(listener: SceneListener, content: string) {
  try {
    listener(content);
  } catch (error) {
    Logger.error(`a listener of the long connection failed with ${error}`);
  }
}
