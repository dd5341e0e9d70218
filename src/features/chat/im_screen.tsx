import type { UserInfo } from '#/model/user';
import { ChatView } from './chat_view';

interface ImScreenProps {
  user: UserInfo;
  fromPage: string;
  token: string;
}

/** A private chat with a page to itself. */
export default function ImScreen(chat: ImScreenProps) {
  return <ChatView kind="full" isFullPage {...chat} />;
}
