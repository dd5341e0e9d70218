import { registry, useController, useRedraw } from '#/base/controller';
import { MessageController } from '#/features/conversations/message_controller';
import { ChatNewMessageController } from '#/features/conversations/paid_greetings';

/** The matchmaker's paid talks, as long as there is a list of conversations. */
export const paidGreetings = () => registry.find(MessageController)?.source(ChatNewMessageController);

export function usePaidGreetings() {
  const greetings = useController(MessageController)?.source(ChatNewMessageController);
  useRedraw(greetings);
  return greetings;
}
