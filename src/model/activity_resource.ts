import { field, int, isMap, type Json, listOf, nested, oneOf, ReadError, record, text } from '#/base/record';
import {
  type ActivityAvatarFrameBaseItem,
  ActivityAvatarFrameImageItem,
  ActivityAvatarFrameSVGAItem,
  ActivityMedalItem,
  type ActivityMessageBubbleBaseItem,
  ActivityMessageBubbleBuiltinItem,
  ActivityMessageBubbleNinePatchItem,
  ActivityResourceItem,
  ActivityTagImageItem,
  type ActivityTagItemBase,
  ActivityTagTextItem,
  byType,
} from './decoration';

/** A list whose unfitting entries are left out: those that are no map, and those of which `read` makes nothing. */
function fittingList<T extends { toJson(): Json }>(
  read: (json: Json) => T | undefined,
  write = (item: T) => item.toJson(),
) {
  return field<T[]>(
    (value) => {
      if (!Array.isArray(value)) throw ReadError.expected('a list', value);
      return value.filter(isMap).flatMap((json) => read(json) ?? []);
    },
    [],
    (items) => items.map(write),
  );
}

const tags = fittingList<ActivityTagItemBase>((json) =>
  byType<ActivityTagItemBase>(json, [ActivityTagImageItem, ActivityTagTextItem]),
);
const frames = fittingList<ActivityAvatarFrameBaseItem>((json) =>
  byType<ActivityAvatarFrameBaseItem>(json, [ActivityAvatarFrameImageItem, ActivityAvatarFrameSVGAItem]),
);
const bubbles = fittingList<ActivityMessageBubbleBaseItem>(
  ({ bubble_detail: detail }) => {
    if (detail == null) return;
    if (!isMap(detail)) throw ReadError.under('bubble_detail', ReadError.expected('a map', detail));
    return byType<ActivityMessageBubbleBaseItem>(detail, [
      ActivityMessageBubbleBuiltinItem,
      ActivityMessageBubbleNinePatchItem,
    ]);
  },
  (item) => ({ bubble_detail: item.toJson() }),
);
const medals = fittingList((json) => {
  const medal = ActivityMedalItem.fromJson(json);
  return medal.url ? medal : undefined;
});

/** A user's decorations for one scene. */
export class SceneResourceSet extends record({
  /** Beside the name. */
  tag: tags,
  dynamicTag: tags,
  /** Played when the user enters a room, as is `luxury`, the vehicle. */
  effect: listOf(() => ActivityResourceItem),
  luxury: listOf(() => ActivityResourceItem),
  /** The avatar wears the first one. */
  frame: frames,
  bubble: bubbles,
  medal: medals,
}) {}

const resourceScenes = ['unknown', 'live'] as const;
export type ResourceScene = (typeof resourceScenes)[number];

export class ActivityResource extends record({
  scene: oneOf(resourceScenes, 'unknown'),
  resourceSet: nested(() => SceneResourceSet),
}) {
  /** Medals alone don't count. */
  get isValid() {
    const set = this.resourceSet;
    if (this.scene === 'unknown' || !set) return false;
    return [set.effect, set.frame, set.tag, set.dynamicTag, set.luxury, set.bubble].some((items) => items.length > 0);
  }
}

/** An entry of the per-user configuration that leads to an activity. */
export class ActivityModel extends record({
  endTime: int(),
  jumpUrl: text(),
  name: text(),
  picUrl: text(),
  role: int(),
  startTime: int(),
}) {}
