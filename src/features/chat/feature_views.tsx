import type { ComponentType } from 'react';
import { Guarded } from '#/base/navigator/guarded';
import type { ChatController } from './chat_controller';
import * as allViews from './feature_list';

export interface ChatViewProps {
  chat: ChatController;
}

/** Where a feature can show itself in a chat. */
type Place =
  /** At the end of the head, as the follow button. */
  | 'head'
  /** A strip between the head and the messages. */
  | 'belowHead'
  /** Above the first message, as the other's card. */
  | 'beginning'
  /** Layers over the whole chat. */
  | 'overPage'
  /** Layers over the messages only. */
  | 'overMessages'
  /** A `ComposerKey` or the like before the field. */
  | 'beforeInput'
  /** Above the input, as wide as the chat. */
  | 'aboveInput'
  /** A `ComposerKey` in the row below the input; in a half chat, beside it. */
  | 'action'
  /** The gift panel below the input. */
  | 'gift';

/**
 * The views of one feature, by place. A view gives null if it has nothing to show.
 *
 *   export const pictureViews = { action: PictureButton } satisfies ChatFeatureViews;
 */
export type ChatFeatureViews = { readonly [P in Place]?: ComponentType<ChatViewProps> } & {
  /** Its button stands left of those with a higher number. */
  readonly order?: number;
};

const features = Object.values<ChatFeatureViews>(allViews).sort((a, b) => (a.order ?? 0) - (b.order ?? 0));

export const isFilled = (place: Place) => features.some((views) => views[place]);

/** All views of one place. */
export function ChatFeaturesAt({ place, chat }: { place: Place } & ChatViewProps) {
  return features.map((views, at) => {
    const View = views[place];
    return (
      View && (
        // biome-ignore lint/suspicious/noArrayIndexKey: the table doesn't change
        <Guarded key={at} instead={null}>
          <View chat={chat} />
        </Guarded>
      )
    );
  });
}
