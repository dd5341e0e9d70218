import { ChatView } from '#/features/chat/chat_view';
import type { UserInfo } from '#/model/user';

interface MatchImScreenProps {
  user: UserInfo;
  fromPage: string;
  token: string;
  questionId: number;
}

/** The chat of a match that isn't unlocked yet. */
export default function MatchImScreen(chat: MatchImScreenProps) {
  return <ChatView kind="match" isFullPage {...chat} />;
}
