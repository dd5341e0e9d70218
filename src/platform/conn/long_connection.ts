import { settings } from '#/config/settings';
import { type CallBack, provideMethods } from '#/platform/channel';
import { LastingSocket, type Loss } from '#/platform/lasting_socket';
import { type ConnFrame, type ConnQuestion, GLOBAL } from './wire';

/** Broadcasts of the server by scene. Logins and scenes last through breaks of the connection. */
class LongConnection {
  /** Ways back into the app: of the connection and of its messages. */
  tellState: CallBack = async () => {};
  tellMessage: CallBack = async () => {};
  #login: { user: number; session: string } | undefined;
  #socket: LastingSocket | undefined;
  #since = 0;
  readonly #scenes = new Set<string>();

  build() {
    this.#since = Date.now();
    this.#socket ??= new LastingSocket(settings.conn.url, {
      opened: () => this.#opened(),
      received: (frame) => this.#received(frame as ConnFrame),
      lost: (loss) => this.#lost(loss),
    });
    this.#socket.start();
  }

  logIn(user: number, session: string) {
    this.#login = { user, session };
    this.#send({ login: this.#login });
  }

  logOut(user: number) {
    if (this.#login?.user !== user) return;
    this.#login = undefined;
    this.#send({ logout: true });
  }

  listen(scene: string) {
    this.#scenes.add(scene);
    this.#send({ listen: scene });
    return true;
  }

  leave(scene: string) {
    this.#send({ leave: scene });
    return this.#scenes.delete(scene);
  }

  #opened() {
    void this.tellState('onConnectSuccess', { addr: settings.conn.url, cost: Date.now() - this.#since });
    if (this.#login) this.#send({ login: this.#login });
    for (const scene of this.#scenes) this.#send({ listen: scene });
  }

  #received(frame: ConnFrame) {
    if ('login' in frame) {
      if (frame.login) this.#socket?.confirm();
      void this.tellState('onLoginResult', { success: frame.login });
    } else if ('scene' in frame && this.#scenes.has(frame.scene))
      void this.tellMessage('subscribeMessageCallBack', { subscribeID: frame.scene, content: frame.content });
  }

  #lost(loss: Loss) {
    if (loss === 'broken') void this.tellState('onConnectBreak');
    else void this.tellState('onConnectFail', { message: loss, cost: Date.now() - this.#since });
    this.#since = Date.now();
  }

  /** What isn't sent now follows with the next connection. */
  #send(question: ConnQuestion) {
    this.#socket?.send(question);
  }
}

const connection = new LongConnection();

provideMethods('com.dorv.besk/common_plugin', (callBack) => {
  connection.tellState = callBack;
  return {
    build: () => connection.build(),
    userDidLogin: ({ userID, session }: { userID: number; session: string }) => connection.logIn(userID, session),
    userDidLogout: (userID: number) => connection.logOut(userID),
  };
});

provideMethods('com.dorv.besk/connsdk_plugin', (callBack) => {
  connection.tellMessage = callBack;
  return {
    subscribeMessage: ({ subscribeID }: { subscribeID: string }) => connection.listen(subscribeID),
    unsubscribeMessage: ({ subscribeID }: { subscribeID: string }) => connection.leave(subscribeID),
    subscribeGlobalBroadcast: () => connection.listen(GLOBAL),
    unsubscribeGlobalBroadcast: () => connection.leave(GLOBAL),
  };
});
