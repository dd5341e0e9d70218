import { useEffect } from 'react';
import { Obs, useObs } from '#/base/observable';
import { w } from '#/base/screen';

/** How many lines at the top of the open page notices leave free. */
const freeLines = new Obs(0);
/** In design units. */
const LINE = 44;

/**
 * While `isNeeded`, notices slide in one line lower. Rooms that are paid by the minute have their way out there, and
 * below it the warning that the money runs out.
 */
export function useFreeLine(isNeeded: boolean) {
  useEffect(() => {
    if (!isNeeded) return;
    freeLines.value++;
    return () => void freeLines.value--;
  }, [isNeeded]);
}

/** The height of these lines, in points. */
export const useFreeHeight = () => w(useObs(freeLines) * LINE);
