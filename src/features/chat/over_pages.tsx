import type { UserInfo } from '#/model/user';
import { ChatView } from './chat_view';

export { SocialOnLiveWrap } from './social_on_live_wrap';

interface OverPage {
  user: UserInfo;
  fromPage: string;
}

/** A whole chat in a sheet. */
export const ImScreen = (chat: OverPage & { isFullPage: boolean; hidesActivities?: boolean }) => (
  <ChatView kind="full" isOverPage {...chat} />
);

interface Half extends OverPage {
  function?: (words: string) => unknown;
  showVideoIcon?: boolean;
}

/** A few words to somebody new. `function` sends the first ones in a way of its own. */
export const HalfImScreen = ({ function: first, ...chat }: Half) => (
  <ChatView kind="half" isOverPage first={first} {...chat} />
);
