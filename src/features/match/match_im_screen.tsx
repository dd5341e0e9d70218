import { ChatView } from '#/features/chat/chat_view';
import type { UserInfo } from '#/model/user';

interface MatchImScreenProps {
  user: UserInfo;
  fromPage: string;
  token: string;
  questionId: number;
}

/** Where two strangers talk until they see who the other is. */
export default function MatchImScreen(chat: MatchImScreenProps) {
  return <ChatView kind="match" isFullPage {...chat} />;
}
