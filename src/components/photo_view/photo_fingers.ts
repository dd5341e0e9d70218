/*
 * Turns touches into changes of the stage's photo, strip and backdrop. A gesture starts from a
 * grip, and moves are reckoned from that grip, not from the move before. Beyond 8 points one
 * finger either slides or pulls, and keeps to it unless a second finger joins. A lift without a
 * gesture is a tap, which waits 250 ms for another before it closes the viewer. While the stage is
 * on its way, touches move nothing.
 */
import { useMemo } from 'react';
import { type GestureResponderHandlers, type NativeTouchEvent, PanResponder } from 'react-native';
import { screen } from '#/base/screen';
import { fromMiddle, type Point } from './photo_place';
import { type PhotoStage, PITCH } from './photo_stage';

const DIAGONAL = Math.hypot(screen.width, screen.height);
const SMALLEST = 0.8;
const DOUBLE_TAP_MS = 250;
const HOLD_MS = 500;
/** In points: less is a tap. */
const MOVED = 8;

/** Where the photo and the fingers were when the gesture began. */
interface Grip {
  fingers: number;
  middle: Point;
  spread: number;
  at: Point;
  scale: number;
  strip: number;
}

/** The gestures of the viewer: turn, zoom, shift and pull away. */
export function usePhotoFingers(stage: PhotoStage): GestureResponderHandlers {
  // One Fingers per stage, because it must remember a tap and a grip from one render to the next.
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
  /**
   * Undefined between gestures and after a long hold; move and letGo then change nothing.
   */
  #grip: Grip | undefined;
  #gesture: 'slide' | 'pull' | undefined;
  #forgetTap: (() => void) | undefined;
  /** The finger came down soon after a tap. */
  #isSecond = false;
  #cancelHold = () => {};

  constructor(readonly stage: PhotoStage) {}

  begin(touches: readonly NativeTouchEvent[]) {
    if (this.stage.isOnItsWay) return;
    this.#gesture = undefined;
    this.#isSecond = !!this.#forgetTap;
    // Otherwise the timer of the first tap would close the viewer during the second.
    this.#forgetTap?.();
    this.#forgetTap = undefined;
    this.#take(touches);
    this.#cancelHold = this.stage.after(HOLD_MS, () => this.#heldLong());
  }

  #heldLong() {
    const { onHold } = this.stage.options;
    if (!onHold || this.#gesture || this.#grip?.fingers !== 1) return;
    // Without a grip the lift that follows doesn't count as a tap, so a hold doesn't close the
    // viewer.
    this.#grip = undefined;
    onHold();
  }

  move(touches: readonly NativeTouchEvent[]) {
    const grip = this.#grip;
    if (!grip || this.stage.isOnItsWay) return;
    // When a finger comes or goes, the middle jumps. A new grip keeps the photo from jumping with
    // it.
    if (touches.length !== grip.fingers) return this.#take(touches);
    const middle = middleOf(touches);
    const shift = { x: middle.x - grip.middle.x, y: middle.y - grip.middle.y };
    if (grip.fingers > 1) {
      this.#gesture = 'slide';
      const { photo } = this.stage;
      // From scale 1, a spread of 100 and a largest scale of 2: fingers 150 apart give 1.5, 300
      // apart give 2, and 50 apart give 0.8 instead of 0.5.
      const scale = Math.max(SMALLEST, Math.min((grip.scale * spreadOf(touches)) / grip.spread, photo.largest));
      return photo.set(grown(grip, middle, scale), scale);
    }
    if (!this.#gesture && Math.hypot(shift.x, shift.y) < MOVED) return;
    // A zoomed photo slides in whatever direction. At scale 1 a shift of (3, 10) pulls and (10, 3)
    // slides.
    this.#gesture ??= grip.scale > 1.01 || Math.abs(shift.x) > Math.abs(shift.y) ? 'slide' : 'pull';
    if (this.#gesture === 'slide') this.#slide(grip, shift);
    else this.#pull(grip, middle, shift);
  }

  letGo(vx: number, vy: number) {
    const { stage } = this;
    // Comes before the return, so that no hold fires after the finger has gone.
    this.#cancelHold();
    if (!this.#grip || stage.isOnItsWay) return;
    // A pull closes the viewer if it ends fast or more than 130 points from the middle; otherwise
    // the photo comes back.
    if (!this.#gesture) this.#tap(this.#grip);
    else if (this.#gesture === 'slide') stage.settle(vx, vy);
    else if (Math.hypot(vx, vy) > 0.4 || Math.hypot(stage.photo.at.x, stage.photo.at.y) > 130) stage.leave();
    else stage.comeBack();
    this.#grip = undefined;
  }

  #take(touches: readonly NativeTouchEvent[]) {
    if (!touches.length) return;
    const { photo, strip } = this.stage;
    const { at, scale } = photo;
    // Setting a value to what it is stops its animation, so the photo rests where the finger
    // caught it.
    photo.set(at, scale);
    strip.set(strip.now);
    this.#grip = {
      fingers: touches.length,
      middle: middleOf(touches),
      spread: spreadOf(touches),
      at,
      scale,
      strip: strip.now,
    };
  }

  /** Shifts the photo, or the row of photos if the photo was at its edge already. */
  #slide({ at, scale, strip }: Grip, shift: Point) {
    const { stage } = this;
    const wanted = { x: at.x + shift.x, y: at.y + shift.y };
    const { x, y } = stage.photo.within(wanted, scale);
    // Tries one point further in the finger's direction: if the photo can't go there, the row
    // moves instead. At scale 1 there is no room, so a swipe turns photos at once.
    const isAtEdge = Math.abs(stage.photo.within({ x: at.x + Math.sign(shift.x), y: 0 }, scale).x - at.x) < 0.5;
    stage.photo.set({ x: isAtEdge ? x : x + (wanted.x - x) / 3, y: y + (wanted.y - y) / 3 }, scale);
    if (!isAtEdge) return;
    const goal = strip + x - wanted.x;
    // Past the first or last photo the row follows at 35%: a goal of -100 is 100 beyond, and the
    // strip goes to -35.
    const beyond = goal - Math.max(0, Math.min(goal, (stage.count - 1) * PITCH));
    stage.strip.set(goal - beyond * 0.65);
  }

  /** Pulls the photo away: it shrinks, and the background fades. */
  #pull(grip: Grip, middle: Point, shift: Point) {
    // A pull over a quarter of the diagonal shrinks the photo to 0.75 of its scale and halves the
    // backdrop. The photo never gets below half.
    const distance = Math.hypot(shift.x, shift.y);
    const scale = grip.scale * Math.max(0.5, 1 - distance / DIAGONAL);
    this.stage.photo.set(grown(grip, middle, scale), scale);
    this.stage.backdrop.set(Math.max(0, 1 - distance / (DIAGONAL / 2)));
  }

  #tap(grip: Grip) {
    const { stage } = this;
    if (!this.#isSecond) {
      this.#forgetTap = stage.after(DOUBLE_TAP_MS, () => {
        this.#forgetTap = undefined;
        stage.leave();
      });
      return;
    }
    const scale = Math.abs(grip.scale - 1) < 0.01 ? stage.photo.largest : 1;
    stage.photo.run(stage.photo.within(grown(grip, grip.middle, scale), scale), scale, 150);
  }
}

export function middleOf(touches: readonly NativeTouchEvent[]): Point {
  const mean = (key: 'pageX' | 'pageY') => touches.reduce((sum, touch) => sum + touch[key], 0) / touches.length;
  return fromMiddle({ x: mean('pageX'), y: mean('pageY') });
}

/**
 * 1 for a lone finger; of more than two, the first two count.
 */
export function spreadOf([one, other]: readonly NativeTouchEvent[]) {
  return one && other ? Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY) : 1;
}

/** The place of a zoomed photo, so that the point under the fingers stays under them. */
export function grown({ at, scale, middle }: Pick<Grip, 'at' | 'scale' | 'middle'>, now: Point, to: number): Point {
  // With the photo at 0, scale 1 and fingers at 50, doubling gives 50 - 50 * 2 = -50: the point
  // that was at 50 is still there.
  const share = to / scale;
  return { x: now.x - (middle.x - at.x) * share, y: now.y - (middle.y - at.y) * share };
}
