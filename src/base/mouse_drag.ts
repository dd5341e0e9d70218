/**
 * In a browser: a mouse has no wheel for what scrolls sideways, so it drags that as a finger does. In text fields it
 * selects text, and neither this nor another gesture begins.
 */
export function dragWithMouse() {
  const keepToField = (event: Event) => {
    if ((event.target as Element).matches('input, textarea')) event.stopPropagation();
  };
  for (const down of ['pointerdown', 'mousedown']) document.documentElement.addEventListener(down, keepToField);
  document.addEventListener('pointerdown', (down) => {
    if (down.pointerType !== 'mouse' || down.button !== 0) return;
    let drag: Drag | undefined;
    const move = (event: PointerEvent) => {
      const [dx, dy] = [event.clientX - down.clientX, event.clientY - down.clientY];
      if (!drag && Math.hypot(dx, dy) < 6) return;
      const row = drag?.row ?? (Math.abs(dx) > Math.abs(dy) ? sidewaysAround(down.target) : undefined);
      if (!row) return stop();
      drag ??= new Drag(row);
      drag.move(dx);
    };
    const stop = () => {
      document.removeEventListener('pointermove', move);
      document.removeEventListener('pointerup', stop);
      drag?.end();
    };
    document.addEventListener('pointermove', move);
    document.addEventListener('pointerup', stop);
  });
}

function sidewaysAround(target: EventTarget | null) {
  for (let element = target as HTMLElement | null; element; element = element.parentElement)
    if (element.scrollWidth > element.clientWidth && getComputedStyle(element).overflowX === 'auto') return element;
}

/** The snap style that a row comes back to, and when. */
const rests = new WeakMap<HTMLElement, { snap: string; timer?: ReturnType<typeof setTimeout> }>();

class Drag {
  #start: number;
  /** It holds pages: at the end it comes to rest on one. */
  #hasPages: boolean;
  #moved = 0;
  #speed = 0;

  constructor(readonly row: HTMLElement) {
    const rest = rests.get(row) ?? { snap: row.style.scrollSnapType };
    clearTimeout(rest.timer);
    rests.set(row, rest);
    this.#start = row.scrollLeft;
    this.#hasPages = rest.snap !== '';
    row.style.scrollSnapType = 'none';
  }

  move(dx: number) {
    this.#speed = dx - this.#moved;
    this.#moved = dx;
    this.row.scrollLeft = this.#start - dx;
  }

  end() {
    // What was dragged is not clicked.
    const swallow = (event: Event) => event.stopPropagation();
    document.addEventListener('click', swallow, true);
    setTimeout(() => document.removeEventListener('click', swallow, true));

    const { row } = this;
    if (this.#hasPages) {
      const aim = Math.abs(this.#speed) > 4 ? -Math.sign(this.#speed) / 2 : 0;
      const page = Math.round(row.scrollLeft / row.clientWidth + aim);
      row.scroll({ left: page * row.clientWidth, behavior: 'smooth' });
    }
    const rest = rests.get(row);
    if (!rest) return;
    rest.timer = setTimeout(() => {
      row.style.scrollSnapType = rest.snap;
    }, 600);
  }
}
