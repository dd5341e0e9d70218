/** Nothing if it takes longer, in milliseconds; the work goes on by itself. */
export function within<T>(ms: number, work: Promise<T>): Promise<T | undefined> {
  let timer: ReturnType<typeof setTimeout>;
  const late = new Promise<undefined>((end) => {
    timer = setTimeout(end, ms, undefined);
  });
  return Promise.race([work, late]).finally(() => clearTimeout(timer));
}
