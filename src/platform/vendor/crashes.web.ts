export function watchCrashes(onCrash: (error: unknown) => void) {
  addEventListener('error', ({ error, message }) => onCrash(error ?? message));
  addEventListener('unhandledrejection', ({ reason }) => onCrash(reason));
}
