import { Obs } from '#/base/observable';

/** What helps those who build the app. A restart forgets it. */
export const DebugToolsManager = {
  /** Rooms have a way to the code scanner. */
  codeScannerInRoom: new Obs(false),
};
