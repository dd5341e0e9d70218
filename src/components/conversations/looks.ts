import type { ComponentType } from 'react';
import type { ImConversationItemController } from '#/control/conversations/conversation_item';
import type { ConversationKind, ConversationModel, ModelOf } from '#/control/conversations/models';
import { privateLook } from './private_look';

interface Of<M> {
  item: M;
}

/** How a kind of conversation looks in the list, and what a tap does. */
export interface ConversationLook<M extends ConversationModel> {
  Avatar: ComponentType<Of<M>>;
  /** Behind the title. */
  Tags?: ComponentType<Of<M>>;
  /** What was said last. */
  Digest: ComponentType<Of<M>>;
  open: (row: ImConversationItemController<M>) => unknown;
  /** A long press. */
  hold?: (row: ImConversationItemController<M>) => unknown;
}

/** Those that aren't here yet have no row. */
export const looks: { [K in ConversationKind]?: ConversationLook<ModelOf<K>> } = {
  private: privateLook,
};
