import { useEffect, useState } from 'react';
import { useRedraw } from '#/base/controller';
import { Dadavav } from '#/model/dadavav';
import type { ChatController } from './chat_controller';

/** How much the user has said in a chat himself. */
export function ownMessageCount({ messages }: ChatController): number {
  const me = Dadavav.instance.currentLogonUser?.id;
  return messages.rows.filter(({ sender, rcMsg }) => sender.id === me && (rcMsg?.messageId ?? 0) > 0).length;
}

/** Whether phrases can help him to begin: he has said less than `enough`. Not before the chat knows. */
export function useFewWords(chat: ChatController, enough: number): boolean {
  const { messages } = chat;
  useRedraw(messages);
  const [isOpened, setOpened] = useState(false);
  useEffect(() => void messages.opening.then(() => setOpened(true)), [messages]);
  return isOpened && ownMessageCount(chat) < enough;
}
