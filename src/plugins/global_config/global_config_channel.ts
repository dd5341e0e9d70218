import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('morva.channel.global');

export const GlobalConfigChannel = {
  /** Tells the native code who is logged in. */
  updateUserIdAndSession: ({ id, session = '' }: { id: number; session?: string }) =>
    channel.invoke('updateUserIdAndSession', { user_id: String(id), session }),
};
