import { useEffect, useState } from 'react';
import { Obs, useObs } from '#/base/observable';

interface Tip {
  /** Between the bar and the chat, which makes way for it. */
  isAboveBar: boolean;
}

/** In the order in which they want to be seen. */
const waiting = new Obs<readonly Tip[]>([]);

/** The tips of a room come one at a time. True while it is the turn of this one. */
export function useTipTurn(isWanted: boolean, isAboveBar = false) {
  const [tip] = useState<Tip>(() => ({ isAboveBar }));
  useEffect(() => {
    if (!isWanted) return;
    waiting.value = [...waiting.value, tip];
    return () => {
      waiting.value = waiting.value.filter((other) => other !== tip);
    };
  }, [isWanted, tip]);
  return useObs(waiting)[0] === tip;
}

export const useTipAboveBar = () => !!useObs(waiting)[0]?.isAboveBar;

/** What floats beside the chat would lie on it. */
export const useTipBesideChat = () => useObs(waiting)[0]?.isAboveBar === false;
