import { spawn } from 'node:child_process';
import { once } from 'node:events';

/** Has ffmpeg make a file of raw pictures or sound. */
export async function encode(input: string, output: string, chunks: Iterable<Uint8Array>) {
  const args = `-loglevel error -y ${input} -i - ${output}`;
  const ffmpeg = spawn('ffmpeg', args.split(' '), { stdio: ['pipe', 'inherit', 'inherit'] });
  for (const chunk of chunks) if (!ffmpeg.stdin.write(chunk)) await once(ffmpeg.stdin, 'drain');
  ffmpeg.stdin.end();
  const [code] = await once(ffmpeg, 'exit');
  if (code) throw new Error(`ffmpeg ended with ${code}`);
}
