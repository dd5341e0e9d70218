import { ChatView } from '#/features/chat/chat_view';
import type { Group } from '#/model/group';

interface ClubChatPageProps {
  group: Group;
  fromPage: string;
}

/** What the members of a club say to each other. Over a room it lies in a sheet. */
export default function ClubChatPage(about: ClubChatPageProps) {
  return <ChatView kind="club" isFullPage isOverPage={about.fromPage === 'LiveRoom'} {...about} />;
}
