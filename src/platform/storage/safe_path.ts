/** A path made with a name from outside must not lead out of its folder. */
export function safe(path: string) {
  if (!path.startsWith('/') || path.split('/').includes('..')) throw new Error(`Not a path of the app: ${path}`);
  return path;
}
