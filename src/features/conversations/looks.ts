import type { ComponentType } from 'react';
import { cornerLook } from './club_look';
import type { ImConversationItemController } from './conversation_item';
import { featureLooks } from './feature_looks';
import type { ConversationKind, ConversationModel, ModelOf } from './models';
import { privateLook } from './private_look';
import { RecommendedRow } from './recommended_row';
import { systemLook } from './system_look';

interface Of<M> {
  item: M;
}

/** How a kind of conversation looks in the list, and what a tap does. */
export interface ConversationLook<M extends ConversationModel> {
  /** The name of a picture, for rows without a user. */
  Avatar: ComponentType<Of<M>> | string;
  /** Before the title. */
  Mark?: ComponentType<Of<M>>;
  /** Behind the title. */
  Tags?: ComponentType<Of<M>>;
  /** The second line: the latest message, or numbers. */
  Digest: ComponentType<Of<M>>;
  open: (row: ImConversationItemController<M>) => unknown;
  /** What a long press does. */
  hold?: (row: ImConversationItemController<M>) => unknown;
}

/** A row that isn't drawn like the others. */
export interface OwnLook<M extends ConversationModel> {
  Row: ComponentType<Of<M>>;
}

export const looks: { [K in ConversationKind]: ConversationLook<ModelOf<K>> | OwnLook<ModelOf<K>> } = {
  private: privateLook,
  corner: cornerLook,
  system: systemLook,
  ...featureLooks,
  recommendUser: { Row: RecommendedRow },
};
