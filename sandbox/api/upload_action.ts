import { refuse } from '../refusal';
import { Answer, type Server } from '../server';
import type { Answers, Ask } from './answers';
import { beside } from './answers';
import { md5 } from './signature';

const TYPES: Record<string, string> = {
  png: 'image/png',
  jpg: 'image/jpeg',
  gif: 'image/gif',
  webp: 'image/webp',
  m4a: 'audio/mp4',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
};

export const uploadAnswers: Answers = {
  'POST /upload/image': (ask) => keep(ask, 'png'),
  'POST /upload/voice': (ask) => keep(ask, ask.params.text('sufix', 'm4a')),
  /** The typed upload of the phones' own uploader, which reads the address under "data". */
  'POST /upload/file': (ask) => keep(ask, ask.params.text('type', 'png')),
};

/** The body is the file. The same file has the same address. */
function keep({ call, world }: Ask, extension: string) {
  if (!call.body.length) throw refuse(1201, '文件为空');
  if (!/^\w+$/.test(extension)) throw refuse(1202, '不支持的文件类型');
  const etag = md5(call.body);
  const name = `${etag}.${extension}`;
  world.files.set(name, call.body);
  const url = `/sandbox/file/${name}`;
  return beside({ url, etag }, { url, md5: etag });
}

export function serveFiles(server: Server, files: ReadonlyMap<string, Buffer>) {
  server.handle('/sandbox/file/', ({ path }) => {
    const name = path.slice('/sandbox/file/'.length);
    const file = files.get(name);
    return file
      ? new Answer(file, TYPES[name.split('.')[1] ?? ''] ?? 'application/octet-stream')
      : new Answer('', 'text/plain', 404);
  });
}
