import { File } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';
import { uriOf } from '#/platform/storage/file_uri';

const GRANT_READ = 1;

/** Lets Android install a package. Android asks the user first. */
export async function installPackage(path: string) {
  await startActivityAsync('android.intent.action.VIEW', {
    data: new File(uriOf(path)).contentUri,
    type: 'application/vnd.android.package-archive',
    flags: GRANT_READ,
  });
}
