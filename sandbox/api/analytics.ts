import { gunzipSync } from 'node:zlib';
import { refuse } from '../refusal';
import type { Answers } from './answers';

const KEPT = 200;

export const analyticsAnswers: Answers = {
  /** One record, mostly compressed. */
  'POST /log/upload': ({ call: { body }, world }) => {
    try {
      const packed = body.readUInt16BE() === 0x1f8b;
      world.events.push(JSON.parse(String(packed ? gunzipSync(body) : body)));
    } catch {
      throw refuse(400, '日志格式错误');
    }
    if (world.events.length > KEPT) world.events.shift();
  },
};
