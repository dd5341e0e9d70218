import type { UserInfo } from '#/model/user';
import { ChatView } from './chat_view';

interface ImScreenProps {
  user: UserInfo;
  fromPage: string;
  token: string;
}

/** The page of a private chat. */
export default function ImScreen(chat: ImScreenProps) {
  return <ChatView kind="full" isFullPage {...chat} />;
}
