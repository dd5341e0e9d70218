import type { UserInfo } from '#/model/user';
import { ChatView } from './chat_view';

// The views that `jumpUtil` opens over other pages: `ChatViews` in components/open_person.tsx.

export { SocialOnLiveWrap } from './social_on_live_wrap';

interface OverPage {
  user: UserInfo;
  fromPage: string;
}

/** A private chat in a sheet. */
export const ImScreen = (chat: OverPage & { isFullPage: boolean; hidesActivities?: boolean }) => (
  <ChatView kind="full" isOverPage {...chat} />
);

interface Half extends OverPage {
  function?: (words: string) => unknown;
  showVideoIcon?: boolean;
}

/** A first greeting in a sheet. `function` sends the first text in its own way. */
export const HalfImScreen = ({ function: first, ...chat }: Half) => (
  <ChatView kind="half" isOverPage first={first} {...chat} />
);
