import type { PrivateMessage, SystemMessageChat } from '#/control/message/messages';
import type { UserInfo } from '#/model/user';

declare module '#/base/events' {
  interface AppEvents {
    /** A new message has come, in a conversation that isn't muted. */
    'message.arrived': PrivateMessage | SystemMessageChat;
    /** A user has entered the club whose chat is open. */
    enter_corner_msg: UserInfo;
  }
}

let covers = 0;

/** False while a view is open that shows new messages itself. */
export const canShowTopMessagePopTips = () => covers === 0;

/** For such a view, when it opens. Call the result when it closes. */
export function holdBackMessagePopTips(): () => void {
  let isOpen = true;
  covers++;
  return () => {
    if (isOpen) covers--;
    isOpen = false;
  };
}
