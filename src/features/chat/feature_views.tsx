import type { ComponentType } from 'react';
import { Guarded } from '#/base/navigator/guarded';
import type { ChatController } from './chat_controller';
import * as brought from './feature_list';

export interface ChatViewProps {
  chat: ChatController;
}

/** Where a feature can show itself in a chat. */
type Place =
  /** At the end of the head: to follow him, how close the two are. */
  | 'head'
  /** A strip between the head and the messages. */
  | 'belowHead'
  /** Above the very first message: who the other is. */
  | 'beginning'
  /** Layers over the whole chat. Each finds its own corner. */
  | 'overPage'
  /** Layers over the messages only. */
  | 'overMessages'
  /** A `ComposerKey` or the like before the field. */
  | 'beforeInput'
  /** Above the input, as wide as the chat: phrases to begin with. */
  | 'aboveInput'
  /** A `ComposerKey` in the row below the input; in a half chat, beside it. */
  | 'action'
  /** What lies open below the input. */
  | 'gift';

/**
 * What one feature shows. Where it has nothing to say, in this kind of chat or now, a view gives null.
 *
 *   export const pictureViews = { action: PictureButton } satisfies ChatFeatureViews;
 */
export type ChatFeatureViews = { readonly [P in Place]?: ComponentType<ChatViewProps> } & {
  /** Its button stands left of those with a higher number. */
  readonly order?: number;
};

const features = Object.values<ChatFeatureViews>(brought).sort((a, b) => (a.order ?? 0) - (b.order ?? 0));

export const isFilled = (place: Place) => features.some((views) => views[place]);

/** All that features show in one place. A view that fails takes only itself away. */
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
