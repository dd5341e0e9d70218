import { useEffect, useState } from 'react';
import { Obs, useObs } from '#/base/observable';

/** Where a tip lies. What else stands there makes way. */
type Place = 'aboveBar' | 'besideChat';

interface Tip {
  place: Place;
}

/** In the order in which they want to be seen. */
const waiting = new Obs<readonly Tip[]>([]);

/** The tips of a room come one at a time. True while it is the turn of this one. */
export function useTipTurn(place: Place, isWanted: boolean) {
  const [tip] = useState<Tip>(() => ({ place }));
  useEffect(() => {
    if (!isWanted) return;
    waiting.value = [...waiting.value, tip];
    return () => {
      waiting.value = waiting.value.filter((other) => other !== tip);
    };
  }, [isWanted, tip]);
  return useObs(waiting)[0] === tip;
}

/** Whether a tip lies there now. */
export const useHasTip = (place: Place) => useObs(waiting)[0]?.place === place;
