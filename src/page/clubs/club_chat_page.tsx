import { ChatView } from '#/features/chat/chat_view';
import type { Group } from '#/model/group';

/** What the members of a club say to each other. Over a room it lies in a sheet. */
export default function ClubChatPage({ group, fromPage }: { group: Group; fromPage: string }) {
  return <ChatView kind="club" isFullPage isOverPage={fromPage === 'LiveRoom'} group={group} fromPage={fromPage} />;
}
