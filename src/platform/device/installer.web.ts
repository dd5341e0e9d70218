/** A browser has nothing to install. */
export async function installPackage(_path: string) {}
