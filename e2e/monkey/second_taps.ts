/** A button under the finger, or what else the eye sees there. */
interface Thing {
  button?: Element;
  label: string;
  x: number;
  y: number;
  since: number;
}

/**
 * In the page, before it loads: `unseen` are second taps in one place that did something, though what they hit had just
 * come into sight there, or not even that. Nobody can have meant it.
 */
export function watchSecondTaps() {
  /** In milliseconds. The app waits for 400; a busy machine measures no better. */
  const glance = 300;
  const reach = 24;
  const unseen: string[] = [];
  /** All in one place. */
  let touches: { at: number; x: number; y: number }[] = [];
  /** What has lain there since the first of them. */
  let things: Thing[] = [];

  const thingOf = (element?: Element | null): Thing => {
    const button = element?.closest('[tabindex="0"]') ?? undefined;
    const { left = 0, top = 0, width = 0, height = 0 } = button?.getBoundingClientRect() ?? {};
    const label = (button?.ariaLabel || button?.textContent || '').replace(/\d+/g, '#').slice(0, 40);
    return { button, label, x: left + width / 2, y: top + height / 2, since: performance.now() };
  };
  const isSame = (one: Thing, other: Thing) =>
    one.button === other.button && one.label === other.label && Math.hypot(one.x - other.x, one.y - other.y) < 7;
  /** Holds back taps, and shows nothing. */
  const isCover = (element: Element) =>
    element.matches('[aria-hidden="true"]:empty') && !element.closest('[tabindex="0"]');
  const look = ({ x, y }: { x: number; y: number }) => {
    const thing = thingOf(document.elementsFromPoint(x, y).find((element) => !isCover(element)));
    const last = things.at(-1);
    if (!last || !isSame(last, thing)) things.push(thing);
  };
  const draw = () => {
    requestAnimationFrame(draw);
    const touch = touches.at(-1);
    if (touch && performance.now() - touch.at < 3000) setTimeout(() => look(touch)); // when it has been painted
  };
  draw();

  const judge = ({ timeStamp, currentTarget }: MouseEvent) => {
    const touch = touches.findLast(({ at }) => at <= timeStamp + 1);
    if (!touch || touch === touches[0]) return;
    const hit = thingOf(currentTarget as Element);
    const box = hit.button?.getBoundingClientRect();
    const isUnder = box && touch.x >= box.left && touch.x <= box.right && touch.y >= box.top && touch.y <= box.bottom;
    if (!isUnder) return; // browsers lead a finger to what is close by
    const seen = things.findLast(({ since }) => since <= touch.at);
    const ms = seen && isSame(seen, hit) ? Math.round(touch.at - seen.since) : 0;
    if (ms < glance && !(things[0] && isSame(things[0], hit)))
      unseen.push(`"${hit.label}" after ${ms} ms, where "${things[0]?.label}" had been`);
  };
  /** All buttons ask the same `Finger` (src/base/tap_guard.ts) whether they are meant: what it grants is done. */
  let isListening = false;
  const listen = (target: Element) => {
    const name = Object.keys(target).find((key) => key.startsWith('__reactFiber')) ?? '';
    for (let fiber = Reflect.get(target, name); fiber && !isListening; fiber = fiber.return)
      for (let hook = fiber.memoizedState; hook?.next !== undefined; hook = hook.next) {
        const finger = [hook.memoizedState].flat()[0];
        if (!finger?.isMeant) continue;
        const guard = Object.getPrototypeOf(finger);
        const { isMeant } = guard;
        guard.isMeant = function (event: MouseEvent, goesOn: boolean) {
          const is = isMeant.call(this, event, goesOn);
          if (is && !goesOn) judge(event);
          return is;
        };
        isListening = true;
        break;
      }
    if (name && !isListening && target.closest('[role=button]')) throw Error('No button asks whether it is meant');
  };
  const touch = ({ target, touches: [finger], timeStamp: at }: TouchEvent) => {
    if (!finger) return;
    if (!isListening) listen(target as Element);
    const { clientX: x, clientY: y } = finger;
    const last = touches.at(-1);
    if (!last || at - last.at > 2000 || Math.hypot(x - last.x, y - last.y) > reach) {
      [touches, things] = [[], []];
      look({ x, y });
    }
    touches.push({ at, x, y });
  };
  addEventListener('touchstart', touch, { capture: true, passive: true });
  Object.assign(globalThis, { unseen });
}
