import {
  type ClassOf,
  extend,
  field,
  int,
  isMap,
  type Json,
  list,
  nested,
  num,
  ReadError,
  record,
  text,
} from '#/base/record';

enum ActivityAvatarFrameType {
  Image,
  SVGA,
}

enum ActivityTagType {
  Image,
  Text,
}

/** The user's built-in tag that another tag takes the place of. */
export enum ActivityTagOverwriteType {
  None,
  Guard,
  Lover,
  Noble,
  UserLevel,
  CharmHost,
  GloryGuest,
}

enum ActivityMessageBubbleType {
  Builtin,
  NinePatch,
}

enum ActivityMessageBubbleDecorationType {
  Image,
  SVGA,
}

/** A member by its index. Whatever is no index of the enumeration gives the first. */
const kind = <E extends Record<string, string | number>>(type: E) =>
  field((value) => (Number.isInteger(value) && (value as number) in type ? value : 0) as E[keyof E], 0 as E[keyof E]);

/**
 * Reads a map by the class of its "type", 0 when it has none. Another type gives nothing: decorations of a newer app
 * are left out.
 */
export function byType<T>(json: Json, classes: readonly ClassOf<T>[]): T | undefined {
  const type = json.type ?? 0;
  if (!Number.isInteger(type)) throw ReadError.under('type', ReadError.expected('an integer', type));
  return classes[type as number]?.fromJson(json) as T | undefined;
}

/** Colours are ARGB. `begin` and `end` are cells of a 3 by 3 grid, numbered from 1 row by row. */
export interface Gradient {
  colors: number[];
  /** From 0 to 1, one a colour. */
  stops: number[];
  begin: number;
  end: number;
}

type Places = readonly (number | undefined)[];
const known = (places: Places = []) => places.filter((each) => each !== undefined);

/** Nothing unless there are two colours or more, with a stop for each. */
export function gradient(
  colors: Places | undefined,
  stops: Places | undefined,
  begin: number,
  end: number,
): Gradient | undefined {
  const told = { colors: known(colors), stops: known(stops), begin, end };
  if (told.colors.length >= 2 && told.colors.length === told.stops.length) return told;
}

const viewers = {
  /** 0 all viewers; of the matchmakers 1 women, 2 men, 3 all. */
  visible: int(0),
  /** 0 all viewers, 1 women, 2 men. */
  gender: int(0),
};

const file = {
  url: text(''),
  desc: text(''),
  md5: text(''),
};

/** An effect or a vehicle with which a user enters a room. */
export class ActivityResourceItem extends record({ ...file, ...viewers }) {}

const frame = { type: kind(ActivityAvatarFrameType), ...file, ...viewers };

export class ActivityAvatarFrameImageItem extends record(frame) {}
export class ActivityAvatarFrameSVGAItem extends record(frame) {}
export type ActivityAvatarFrameBaseItem = ActivityAvatarFrameImageItem | ActivityAvatarFrameSVGAItem;

export class ActivityTagImageItem extends record({
  type: kind(ActivityTagType),
  ...file,
  overwriteType: { ...kind(ActivityTagOverwriteType), key: 'overwrite' },
  ...viewers,
}) {}

/** A text on a gradient. */
export class ActivityTagTextItem extends record({
  type: kind(ActivityTagType),
  overwriteType: { ...kind(ActivityTagOverwriteType), key: 'overwrite' },
  decorationIcon: text(''),
  decorationIconWidth: int(16),
  text: text(''),
  textColor: int(0xffffffff),
  bgColors: list(int(), [0xfffc6e25, 0xfffea419]),
  bgStops: list(num(), [0, 1]),
  bgBegin: int(4),
  bgEnd: int(6),
  borderThickness: num(0),
  borderColor: int(0xffffffff),
  ...viewers,
}) {
  get background() {
    return gradient(this.bgColors, this.bgStops, this.bgBegin, this.bgEnd);
  }
}

export type ActivityTagItemBase = ActivityTagImageItem | ActivityTagTextItem;

export class ActivityMedalItem extends record({
  url: text(''),
  desc: text(''),
}) {}

export class ActivityMessageBubbleDecorationImage extends record({
  type: kind(ActivityMessageBubbleDecorationType),
  url: text(''),
}) {}

export class ActivityMessageBubbleDecorationSVGA extends extend(ActivityMessageBubbleDecorationImage, {
  md5: text(''),
}) {}

const corner = field<ActivityMessageBubbleDecorationImage | undefined>(
  (value) =>
    isMap(value)
      ? byType(value, [ActivityMessageBubbleDecorationImage, ActivityMessageBubbleDecorationSVGA])
      : undefined,
  undefined,
  (value) => value?.toJson() ?? null,
);

const bubble = {
  type: kind(ActivityMessageBubbleType),
  bottomLeftDecoration: corner,
  bottomRightDecoration: corner,
  topLeftDecoration: corner,
  topRightDecoration: corner,
};

/** A bubble drawn with two gradient borders. */
export class ActivityMessageBubbleBuiltinItem extends record({
  ...bubble,
  outerBorderColors: list(int()),
  outerBorderStops: list(num()),
  outerBorderBegin: int(4),
  outerBorderEnd: int(6),
  innerBorderColors: list(int()),
  innerBorderStops: list(num()),
  innerBorderBegin: int(4),
  innerBorderEnd: int(6),
}) {
  get outerBorder() {
    return gradient(this.outerBorderColors, this.outerBorderStops, this.outerBorderBegin, this.outerBorderEnd);
  }

  get innerBorder() {
    return gradient(this.innerBorderColors, this.innerBorderStops, this.innerBorderBegin, this.innerBorderEnd);
  }
}

/** The part of the picture that stretches. */
class NinePatchCenterSlice extends record({
  left: num(),
  top: num(),
  right: num(),
  bottom: num(),
}) {}

export class ActivityMessageBubbleNinePatchItem extends record({
  ...bubble,
  ninePatch: text(''),
  ninePatchCenterSlice: nested(() => NinePatchCenterSlice),
  /** The bubble is at least this large. */
  ninePatchWidth: num(0),
  ninePatchHeight: num(0),
  ninePatchPadding: num(1),
}) {
  get isValid() {
    const { left = Number.NaN, top = Number.NaN, right = 0, bottom = 0 } = this.ninePatchCenterSlice ?? {};
    const isLargeEnough = this.ninePatchWidth >= 10 && this.ninePatchHeight >= 10;
    return this.ninePatch !== '' && isLargeEnough && left >= 0 && right > left && top >= 0 && bottom > top;
  }
}

export type ActivityMessageBubbleBaseItem = ActivityMessageBubbleBuiltinItem | ActivityMessageBubbleNinePatchItem;
