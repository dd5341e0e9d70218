import { Dadavav } from '#/model/dadavav';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('morva.channel.global');

export const GlobalConfigChannel = {
  /** Tells the phone's own side who is logged in. */
  updateUserIdAndSession() {
    const { id, session } = Dadavav.instance.currentLogonUser ?? {};
    return channel.invoke('updateUserIdAndSession', { user_id: String(id ?? ''), session: session ?? '' });
  },
};
