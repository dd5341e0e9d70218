import type { PrivateMessage, SystemMessageChat } from '#/control/message/messages';
import type { UserInfo } from '#/model/user';

declare module '#/base/events' {
  interface AppEvents {
    /** Somebody else has written just now, in a conversation that isn't muted. It may be shown wherever the user is. */
    'message.arrived': PrivateMessage | SystemMessageChat;
    /** He has come into the room of the user's club. */
    enter_corner_msg: UserInfo;
  }
}

let covers = 0;

/** False while a view lies over the screen that shows messages itself. */
export const canShowTopMessagePopTips = () => covers === 0;

/** Such a view has opened. The result ends that. */
export function holdBackMessagePopTips(): () => void {
  let isOpen = true;
  covers++;
  return () => {
    if (isOpen) covers--;
    isOpen = false;
  };
}
