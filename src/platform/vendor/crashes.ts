type Handler = (error: unknown, isFatal?: boolean) => void;
declare const ErrorUtils: { getGlobalHandler(): Handler; setGlobalHandler(handler: Handler): void };
declare const HermesInternal:
  | {
      enablePromiseRejectionTracker?(options: {
        allRejections: true;
        onUnhandled(id: number, error: unknown): void;
      }): void;
    }
  | undefined;

/** Calls `onCrash` for every uncaught error. The app goes on. */
export function watchCrashes(onCrash: (error: unknown) => void) {
  const usual = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal) => {
    onCrash(error);
    if (__DEV__) usual(error, isFatal); // shows it on the screen
  });
  HermesInternal?.enablePromiseRejectionTracker?.({
    allRejections: true,
    onUnhandled: (_id, error) => onCrash(error),
  });
}
