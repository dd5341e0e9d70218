import { useMemo } from 'react';
import { type GestureResponderHandlers, type NativeTouchEvent, PanResponder } from 'react-native';
import { screen } from '#/base/screen';
import { fromMiddle, type Point } from './photo_place';
import { type PhotoStage, PITCH } from './photo_stage';

const DIAGONAL = Math.hypot(screen.width, screen.height);
const SMALLEST = 0.8;
const DOUBLE_TAP = 250;
const HOLD = 500;
/** In points: less is a tap. */
const MOVED = 8;

/** What the fingers hold: it moves from where it was when they took it. */
interface Hold {
  fingers: number;
  middle: Point;
  spread: number;
  at: Point;
  scale: number;
  strip: number;
}

/** Fingers turn the photos, zoom and shift them, and pull them out. */
export function usePhotoFingers(stage: PhotoStage): GestureResponderHandlers {
  return useMemo(() => {
    const fingers = new Fingers(stage);
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.hypot(dx, dy) > MOVED,
      onPanResponderGrant: ({ nativeEvent }) => fingers.begin(nativeEvent.touches),
      onPanResponderMove: ({ nativeEvent }) => fingers.move(nativeEvent.touches),
      onPanResponderRelease: (_, { vx, vy }) => fingers.letGo(vx, vy),
      onPanResponderTerminate: () => fingers.letGo(0, 0),
      onPanResponderTerminationRequest: () => false,
    }).panHandlers;
  }, [stage]);
}

export class Fingers {
  #hold: Hold | undefined;
  #way: 'slide' | 'pull' | undefined;
  #forgetTap: (() => void) | undefined;
  /** The finger came down soon after a tap. */
  #isSecond = false;
  #lifted = () => {};

  constructor(readonly stage: PhotoStage) {}

  begin(touches: readonly NativeTouchEvent[]) {
    if (this.stage.isOnItsWay) return;
    this.#way = undefined;
    this.#isSecond = !!this.#forgetTap;
    this.#forgetTap?.();
    this.#forgetTap = undefined;
    this.#take(touches);
    this.#lifted = this.stage.after(HOLD, () => this.#rest());
  }

  #rest() {
    const { onHold } = this.stage.options;
    if (!onHold || this.#way || this.#hold?.fingers !== 1) return;
    this.#hold = undefined;
    onHold();
  }

  move(touches: readonly NativeTouchEvent[]) {
    const hold = this.#hold;
    if (!hold || this.stage.isOnItsWay) return;
    if (touches.length !== hold.fingers) return this.#take(touches);
    const middle = middleOf(touches);
    const way = { x: middle.x - hold.middle.x, y: middle.y - hold.middle.y };
    if (hold.fingers > 1) {
      this.#way = 'slide';
      const { photo } = this.stage;
      const scale = Math.max(SMALLEST, Math.min((hold.scale * spreadOf(touches)) / hold.spread, photo.largest));
      return photo.set(grown(hold, middle, scale), scale);
    }
    if (!this.#way && Math.hypot(way.x, way.y) < MOVED) return;
    this.#way ??= hold.scale > 1.01 || Math.abs(way.x) > Math.abs(way.y) ? 'slide' : 'pull';
    if (this.#way === 'slide') this.#slide(hold, way);
    else this.#pull(hold, middle, way);
  }

  letGo(vx: number, vy: number) {
    const { stage } = this;
    this.#lifted();
    if (!this.#hold || stage.isOnItsWay) return;
    if (!this.#way) this.#tap(this.#hold);
    else if (this.#way === 'slide') stage.settle(vx, vy);
    else if (Math.hypot(vx, vy) > 0.4 || Math.hypot(stage.photo.at.x, stage.photo.at.y) > 130) stage.leave();
    else stage.comeBack();
    this.#hold = undefined;
  }

  #take(touches: readonly NativeTouchEvent[]) {
    if (!touches.length) return;
    const { photo, strip } = this.stage;
    const { at, scale } = photo;
    photo.set(at, scale);
    strip.set(strip.now);
    this.#hold = {
      fingers: touches.length,
      middle: middleOf(touches),
      spread: spreadOf(touches),
      at,
      scale,
      strip: strip.now,
    };
  }

  /** Moves the photo; where it was at its edge before, the row of photos. */
  #slide({ at, scale, strip }: Hold, way: Point) {
    const { stage } = this;
    const wanted = { x: at.x + way.x, y: at.y + way.y };
    const { x, y } = stage.photo.within(wanted, scale);
    const isAtEdge = Math.abs(stage.photo.within({ x: at.x + Math.sign(way.x), y: 0 }, scale).x - at.x) < 0.5;
    stage.photo.set({ x: isAtEdge ? x : x + (wanted.x - x) / 3, y: y + (wanted.y - y) / 3 }, scale);
    if (!isAtEdge) return;
    const goal = strip + x - wanted.x;
    const beyond = goal - Math.max(0, Math.min(goal, (stage.count - 1) * PITCH));
    stage.strip.set(goal - beyond * 0.65);
  }

  /** The photo gets smaller, and the dark behind it thinner. */
  #pull(hold: Hold, middle: Point, way: Point) {
    const distance = Math.hypot(way.x, way.y);
    const scale = hold.scale * Math.max(0.5, 1 - distance / DIAGONAL);
    this.stage.photo.set(grown(hold, middle, scale), scale);
    this.stage.backdrop.set(Math.max(0, 1 - distance / (DIAGONAL / 2)));
  }

  #tap(hold: Hold) {
    const { stage } = this;
    if (!this.#isSecond) {
      this.#forgetTap = stage.after(DOUBLE_TAP, () => {
        this.#forgetTap = undefined;
        stage.leave();
      });
      return;
    }
    const scale = Math.abs(hold.scale - 1) < 0.01 ? stage.photo.largest : 1;
    stage.photo.run(stage.photo.within(grown(hold, hold.middle, scale), scale), scale, 150);
  }
}

export function middleOf(touches: readonly NativeTouchEvent[]): Point {
  const mean = (key: 'pageX' | 'pageY') => touches.reduce((sum, touch) => sum + touch[key], 0) / touches.length;
  return fromMiddle({ x: mean('pageX'), y: mean('pageY') });
}

export function spreadOf([one, other]: readonly NativeTouchEvent[]) {
  return one && other ? Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY) : 1;
}

/** Where a photo goes that gets larger while what lay under the fingers stays there. */
export function grown({ at, scale, middle }: Pick<Hold, 'at' | 'scale' | 'middle'>, now: Point, to: number): Point {
  const share = to / scale;
  return { x: now.x - (middle.x - at.x) * share, y: now.y - (middle.y - at.y) * share };
}
