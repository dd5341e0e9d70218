export interface Spot {
  label: string;
  x: number;
  y: number;
  isField: boolean;
  isFrame: boolean;
}

/** What a player sees. */
export interface Sight {
  words: string;
  /** Text that only a fault in the code can write. */
  odd?: string;
  /** How many diamonds the user seems to have. */
  diamonds?: number;
  toasts: string[];
  /** Those texts in sight that are written only once. */
  secrets: string[];
  spots: Spot[];
  dialogs: string[];
  /** Whether a tap beside the sheet closes it. */
  isClosable: boolean;
  isBusy: boolean;
  isHome: boolean;
  /** Whether the app was quit. */
  isLeft: boolean;
  /** What stands in each of a room's windows, and how many users the room seems to have. */
  seats: (string | undefined)[];
  audience?: number;
}

/** Runs in the page, and therefore holds all that it needs. */
export function look(): Sight {
  // biome-ignore lint/performance/useDomNodeTextContent: only what is drawn can be read
  const wordsOf = (element: HTMLElement) => element.innerText.replace(/\s+/g, ' ').trim();
  const find = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
  const placeOf = (element: Element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    const [x, y] = [Math.round(left + width / 2), Math.round(top + height / 2)];
    return width > 3 && height > 3 && x >= 0 && y >= 0 && x < innerWidth && y < innerHeight ? { x, y } : undefined;
  };
  /** The place where a finger reaches an element, if any. */
  const reach = (element: Element) => {
    const place = placeOf(element);
    const hit = place && document.elementFromPoint(place.x, place.y);
    return hit && (element.contains(hit) || hit.contains(element)) ? place : undefined;
  };
  const isSeen = (element: HTMLElement) => element.checkVisibility({ opacityProperty: true, visibilityProperty: true });
  const spots = find('[tabindex="0"], input, textarea, [role=button], [role=tab], iframe').flatMap((element) => {
    const place = reach(element);
    if (!place || getComputedStyle(element).pointerEvents === 'none') return [];
    const picture = element.querySelector('img')?.src.match(/([^/.]+)[^/]*$/)?.[1];
    const said = element.ariaLabel || element.getAttribute('placeholder') || wordsOf(element) || `<${picture}>`;
    const [isField, isFrame] = [element.matches('input, textarea'), element.matches('iframe')];
    return [{ label: said.replace(/\s+/g, ' ').slice(0, 40), ...place, isField, isFrame }];
  });
  const seats: Sight['seats'] = [];
  for (const seat of find('[data-testid^="seat-"]'))
    if (placeOf(seat) && seat.checkVisibility({ visibilityProperty: true }))
      seats[Number(seat.dataset.testid?.slice(5))] = wordsOf(seat);
  const all = wordsOf(document.body);
  const inFront = find('[role=dialog]').filter(isSeen);
  const diamonds = wordsOf(inFront.at(-1) ?? document.body).match(
    /余额(?: 可充值|:) (\d+)|(?<![:\d])(\d+) 充值\D*兑换/,
  );
  const audience = find('[aria-label^="在线用户"]').findLast(placeOf)?.ariaLabel?.match(/\d+/);
  return {
    words: all.slice(0, 300),
    odd: all.match(/.{0,30}(undefined|NaN|\bnull\b|\[object|Invalid Date|Infinity).{0,30}/)?.[0],
    diamonds: diamonds ? Number(diamonds[1] ?? diamonds[2]) : undefined,
    secrets: all.match(/悄悄话\d+/g) ?? [],
    toasts: find('[aria-live=polite]').filter(isSeen).map(wordsOf).filter(Boolean),
    spots,
    dialogs: find('[role=dialog]')
      .filter((dialog) => !dialog.parentElement?.closest('[role=dialog]')) // a sheet's content may have a name of its own
      .filter(isSeen)
      .map((dialog) => wordsOf(dialog).slice(0, 80)),
    isClosable: find('[aria-label="关闭"]').some((barrier) =>
      barrier.contains(document.elementFromPoint(innerWidth / 2, 40)),
    ),
    isBusy: find('[role=progressbar]:not([aria-valuenow])').some(reach),
    isHome: find('[aria-label="首页"] [role=tab]').some(reach),
    isLeft: location.href === 'about:blank',
    seats,
    audience: audience ? Number(audience[0]) : undefined,
  };
}
