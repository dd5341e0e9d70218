import { useEffect, useState } from 'react';
import { useRedraw } from '#/base/controller';
import { Dadavav } from '#/model/dadavav';
import type { ChatController } from './chat_controller';

/** The number of the user's own messages in the list. */
export function ownMessageCount({ messages }: ChatController): number {
  const me = Dadavav.instance.currentLogonUser?.id;
  return messages.rows.filter(({ sender, isLocal }) => sender.id === me && !isLocal).length;
}

/** True if the user has sent fewer than `enough` messages. False until the chat is loaded. */
export function useHasWrittenFewerThan(chat: ChatController, enough: number): boolean {
  const { messages } = chat;
  useRedraw(messages);
  const [isOpened, setOpened] = useState(false);
  useEffect(() => void messages.opening.then(() => setOpened(true)), [messages]);
  return isOpened && ownMessageCount(chat) < enough;
}
