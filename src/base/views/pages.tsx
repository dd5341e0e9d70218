import {
  Children,
  createRef,
  isValidElement,
  type Key,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
} from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { Shown } from '#/base/shown';
import { filling } from '#/base/views/filling';
import { type Hand, snapToPages, strays } from '#/base/views/snap';
import { useSize } from '#/base/views/use_size';

export interface PagesHandle {
  jumpTo(page: number): void;
  slideTo(page: number): void;
}

interface PagesProps {
  children: ReactNode;
  start?: number;
  vertical?: boolean;
  /** Only code turns the pages. */
  locked?: boolean;
  /** Mounts all pages at once. */
  eager?: boolean;
  /** Unmounts pages that go out of sight. */
  fleeting?: boolean;
  /** More than half of another page is in sight. */
  onPage?: (page: number) => void;
  /** A page has come to rest. */
  onRest?: (page: number) => void;
  /** At each step of a turn: 1.5 is halfway from the second page to the third. */
  onTurn?: (at: number) => void;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<PagesHandle>;
}

/**
 * Pages side by side that the user turns. Each is mounted when it first comes into sight, and kept from then on. Pages with
 * keys may be added and removed: the one in sight stays.
 */
export function Pages(props: PagesProps) {
  const { children, vertical = false, locked = false, style, ref } = props;
  const state = useModel(() => new PagesState(props));
  const { ref: box, onLayout, width, height } = useSize();
  const snap = snapToPages(vertical, locked, state);
  state.take(props);
  useImperativeHandle(ref, () => state, [state]);
  useLayoutEffect(() => state.resize(vertical ? height : width), [state, vertical, width, height]);
  const { detour } = state;
  useLayoutEffect(() => state.leap(detour), [state, detour]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each time that it stands elsewhere
  useLayoutEffect(() => state.catchUp(), [state, state.shifts]);

  return (
    <View ref={box} onLayout={onLayout} style={[s.window, filling(style)]}>
      <ScrollView
        {...snap.scroller}
        ref={state.view}
        style={[StyleSheet.absoluteFill, snap.scroller.style]}
        horizontal={!vertical}
        nestedScrollEnabled={!vertical} // within others, too: see Strip
        onScroll={state.scrolled}
        scrollEventThrottle={1}
        showsHorizontalScrollIndicator={false}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
      >
        {Children.map(children, (child, page) => (
          <View aria-hidden={!state.isSeen(page)} style={[{ width, height }, snap.item, state.placeOf(page)]}>
            {state.isAlive(page) && <Shown when={state.isSeen(page)}>{child}</Shown>}
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

const keysOf = ({ children }: PagesProps): readonly Key[] =>
  Children.map(children, (child, page) => (isValidElement(child) && child.key) || page) ?? [];

/** A slide to a distant page. The page that is left is placed beside the target, so those between aren't seen. */
interface Detour {
  left: number;
  beside: number;
  page: number;
}

class PagesState extends Controller implements PagesHandle, Hand {
  readonly view = createRef<ScrollView>();
  detour: Detour | undefined;
  /** Counts changes of the pages before the one in sight. */
  shifts = 0;
  #keys: readonly Key[];
  readonly #made: Set<Key | undefined>;
  /** The places in sight: two while a page is turned. */
  #first: number;
  #last: number;
  #page: number;
  #length = 0;
  #isHeld = false;
  /** The target of a slide by code that is under way. */
  #goal: number | undefined;
  #stopWaiting = () => {};

  constructor(public props: PagesProps) {
    super();
    const { start = 0 } = props;
    this.#page = this.#first = this.#last = start;
    this.#keys = keysOf(props);
    this.#made = new Set([this.#keys[start]]);
  }

  /** Runs with each drawing. */
  take(props: PagesProps) {
    const shown = this.#keys[this.#page];
    this.props = props;
    this.#keys = keysOf(props);
    const place = shown === undefined ? -1 : this.#keys.indexOf(shown);
    const shift = place - this.#page;
    if (place < 0 || !shift) return;
    this.#page = place;
    this.#first += shift;
    this.#last += shift;
    this.shifts++;
  }

  /** Scrolls to the new place of the page in sight. */
  catchUp() {
    if (this.shifts) this.jumpTo(this.#page);
  }

  isAlive(page: number) {
    const { eager, fleeting } = this.props;
    return fleeting ? this.isSeen(page) : eager || this.#made.has(this.#keys[page]);
  }

  jumpTo(page: number) {
    this.detour = undefined;
    this.#scroll(page, false);
    this.#moved(page);
  }

  slideTo(page: number) {
    const left = this.#page;
    if (Math.abs(page - left) < 2) return this.#scroll(page, true);
    this.detour = { left, beside: page - Math.sign(page - left), page };
    this.update();
  }

  /** Starts a detour, once it is drawn. */
  leap(detour: Detour | undefined) {
    if (!detour) return;
    this.#scroll(detour.beside, false);
    this.#scroll(detour.page, true);
  }

  isSeen(page: number) {
    const place = page === this.detour?.left ? this.detour.beside : page;
    const end = this.#keys.length - 1; // some may have gone
    return place >= Math.min(this.#first, end) && place <= Math.min(this.#last, end);
  }

  placeOf(page: number): ViewStyle | undefined {
    if (!this.detour) return;
    const { left, beside } = this.detour;
    if (page === beside) return { opacity: 0 };
    if (page !== left) return;
    const offset = (beside - left) * this.#length;
    return { transform: this.props.vertical ? [{ translateY: offset }] : [{ translateX: offset }] };
  }

  /** The page in sight stays there. */
  resize(length: number) {
    this.#length = length;
    this.#scroll(this.#page, false);
  }

  /** A finger that doesn't move is a tap on the page. */
  readonly touches = () => {
    if (this.#first === this.#last) this.#isHeld = false;
  };

  readonly moves = () => {
    this.#isHeld = true;
  };

  readonly scrolled = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement } = nativeEvent;
    const offset = this.props.vertical ? contentOffset.y : contentOffset.x;
    if (!layoutMeasurement.width) return;
    const at = offset / this.#length;
    if (this.#isAstray(at)) this.#scroll(this.#home, false);
    else this.#moved(at);
  };

  /** The page in sight, or the last where it has gone. */
  get #home(): number {
    return Math.min(this.#page, this.#keys.length - 1);
  }

  /** The browser has scrolled by itself, as it does to show a focused field. */
  #isAstray(at: number): boolean {
    return strays && !this.#isHeld && this.#goal === undefined && Math.abs(at - this.#home) > 0.01;
  }

  #scroll(page: number, animated: boolean) {
    this.#goal = animated && page !== this.#page ? page : undefined;
    const offset = page * this.#length;
    this.view.current?.scrollTo(this.props.vertical ? { y: offset, animated } : { x: offset, animated });
  }

  /** @param at the page at the near edge, with the part of it that is out of sight */
  #moved(at: number) {
    if (this.#goal !== undefined && Math.abs(at - this.#goal) < 0.01) this.#goal = undefined;
    const pageAt = (place: number) => (place === this.detour?.beside ? this.detour.left : place);
    const first = Math.floor(at + 0.01);
    const last = Math.ceil(at - 0.01);
    if (first !== this.#first || last !== this.#last) {
      this.#first = first;
      this.#last = last;
      this.#made.add(this.#keys[pageAt(first)]).add(this.#keys[pageAt(last)]);
      this.update();
    }
    const page = pageAt(Math.round(at));
    if (page !== this.#page) {
      this.#page = page;
      this.props.onPage?.(page);
    }
    this.props.onTurn?.(at);
    this.#stopWaiting();
    this.#stopWaiting = this.after(120, () => this.#rest(at));
  }

  #rest(at: number) {
    if (!this.detour) return this.props.onRest?.(this.#page);
    this.detour = undefined;
    this.update();
    this.#moved(at); // a touch may have stopped it on the way
  }
}

const s = StyleSheet.create({ window: { overflow: 'hidden' } });
