import { Controller } from '#/base/controller';
import { screen } from '#/base/screen';
import { contained, fly, type Spot } from './flight';
import { type Hero, heroOf } from './hero_image';
import { PhotoPlace, Runner } from './photo_place';

/** From one photo to the next: a little dark lies between them. */
export const PITCH = screen.width + 16;

interface Flight extends ReturnType<typeof fly> {
  progress: Runner;
  land: () => void;
}

interface StageOptions {
  count: number;
  start: number;
  /** Finds the small picture of a photo. */
  tagOf: (page: number) => string | undefined;
  /** Called when the viewer has faded out. */
  onLeft: () => void;
  onHold?: () => void;
}

/** The photos of the viewer: which one is shown, and how all of them come, move and go. */
export class PhotoStage extends Controller {
  page: number;
  /** Of the photo that is shown, on its way from the small picture or back to it. */
  flight: Flight | undefined;
  /** How dark it is around the photo, 0 to 1. */
  readonly backdrop = new Runner(0);
  readonly opacity = new Runner(1);
  /** How far the row of photos has been moved on. */
  readonly strip: Runner;

  readonly #places = new Map<number, PhotoPlace>();
  /** The small picture from which the photo came, hidden while the photo is shown. */
  #hero: Hero | undefined;
  #isLeaving = false;

  constructor(readonly options: StageOptions) {
    super();
    this.page = options.start;
    this.strip = new Runner(options.start * PITCH);
  }

  override onInit() {
    const hero = heroOf(this.options.tagOf(this.page));
    const spot = hero?.spot();
    if (!hero?.ratio || !spot) return this.opacity.set(0);
    this.photo.size = contained(hero.ratio, screen);
    this.#fly(spot, this.photo.spot, () => {
      if (!this.#isLeaving) this.flight = undefined;
      this.update();
    });
  }

  override onClose() {
    this.#hero?.hide(false);
  }

  get count() {
    return this.options.count;
  }

  /** The viewer is opening or closing: gestures wait. */
  get isOnItsWay() {
    return this.#isLeaving || !!this.flight;
  }

  get photo(): PhotoPlace {
    return this.placeOf(this.page);
  }

  placeOf(page: number): PhotoPlace {
    const place = this.#places.get(page) ?? new PhotoPlace();
    this.#places.set(page, place);
    return place;
  }

  /** The photo or its small copy has loaded: the thumbnail in the list is hidden. */
  loaded(page: number, ratio: number) {
    this.placeOf(page).size = contained(ratio, screen);
    if (page === this.page) this.#hideHero();
    this.update();
  }

  enter() {
    this.backdrop.run(1, 280);
    this.opacity.run(1, 200);
  }

  leave() {
    if (this.#isLeaving) return;
    this.#isLeaving = true;
    const end = () => {
      this.#hero?.hide(false);
      this.options.onLeft();
    };
    const spot = this.#hero?.spot();
    this.backdrop.run(0, 260, spot ? undefined : end);
    if (spot) this.#fly(this.photo.spot, spot, end);
    else this.opacity.run(0, 220);
    this.update();
  }

  /** After a pull that was too short to close. */
  comeBack() {
    this.photo.run({ x: 0, y: 0 }, 1, 500);
    this.backdrop.run(1, 250);
  }

  /** The fingers have let go: speeds are in points a millisecond. */
  settle(vx: number, vy: number) {
    const { photo } = this;
    const moved = this.strip.now - this.page * PITCH;
    const isFlung = Math.abs(vx) > 0.3;
    const flungBy = vx * moved < 0 ? Math.sign(moved) : 0; // the row moves against the finger
    if (Math.abs(moved) > 1) this.#turnTo(this.page + (isFlung ? flungBy : Math.round(moved / PITCH)));
    const scale = Math.max(1, photo.scale);
    photo.run(photo.within({ x: photo.at.x + vx * 180, y: photo.at.y + vy * 180 }, scale), scale, 400);
  }

  #turnTo(wanted: number) {
    const page = Math.max(0, Math.min(wanted, this.count - 1));
    const old = this.page;
    this.strip.run(page * PITCH, 340, () => page !== old && this.placeOf(old).set({ x: 0, y: 0 }, 1));
    if (page === old) return;
    this.page = page;
    this.#hideHero();
    this.update();
  }

  #hideHero() {
    const hero = heroOf(this.options.tagOf(this.page));
    if (hero === this.#hero) return;
    this.#hero?.hide(false);
    this.#hero = hero;
    hero?.hide(true);
  }

  #fly(from: Spot, to: Spot, land: () => void) {
    const progress = new Runner(0);
    this.flight = { ...fly(this.photo.size, from, to, progress.value), progress, land };
  }
}
