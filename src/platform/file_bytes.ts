import { Asset } from 'expo-asset';
import { File } from 'expo-file-system';

/** The content of a file: one of the app's (a module of the bundler's), a local one or one on the network. */
export async function fileBytes(file: number | string): Promise<Uint8Array> {
  if (typeof file === 'string' && file.startsWith('http')) return download(file);
  const address = typeof file === 'number' ? (await Asset.fromModule(file).downloadAsync()).localUri : file;
  return new File(address ?? '').bytes();
}

async function download(address: string): Promise<Uint8Array> {
  const answer = await fetch(address);
  if (!answer.ok) throw new Error(`${address}: ${answer.status}`);
  return new Uint8Array(await answer.arrayBuffer());
}
