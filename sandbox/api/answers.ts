import { setTimeout as wait } from 'node:timers/promises';
import { addressed, withoutAddress } from '../address';
import { Refusal, refuse } from '../refusal';
import { Answer, type Call, type Server } from '../server';
import type { Person, World } from '../world/world';
import { bodyOf, Params, queryOf } from './params';
import { signatureOf } from './signature';

/** A request as its handler sees it. */
export interface Ask {
  /** The user who asks. Reading it refuses requests without a login. */
  readonly me: Person;
  /** The user who asks, if logged in. */
  readonly user: Person | undefined;
  readonly session: string;
  readonly params: Params;
  readonly world: World;
  readonly call: Call;
}

/**
 * Handlers by request. Each returns the answer's "data" or refuses (`throw refuse(code, message)`). Session, signature
 * and envelope are handled here.
 */
export type Answers = Record<`${'GET' | 'POST' | 'PUT'} /${string}`, (ask: Ask) => unknown>;

/** A handler that always gives the same answer. /sandbox/ lists them. */
export const always = (data?: unknown) => Object.assign(() => data, { isIdle: true });

class Beside {
  constructor(
    readonly values: Record<string, unknown>,
    readonly data: unknown,
  ) {}
}

/** An answer with values beside "data", as paged lists have. */
export const beside = (values: Record<string, unknown>, data?: unknown) => new Beside(values, data);

/** A page of a list and whether more follow. */
export function page<T>(list: readonly T[], start: number, size: number) {
  const from = Math.max(0, start);
  return { items: list.slice(from, from + size), hasMore: from + size < list.length ? 1 : 0 };
}

export function answerRequests(server: Server, world: World, ...tables: Answers[]) {
  const handlers = new Map<string, Answers[keyof Answers]>();
  for (const [request, handler] of tables.flatMap((table) => Object.entries(table))) {
    if (handlers.has(request)) throw new Error(`${request} has two answers`);
    handlers.set(request, handler);
    if ('isIdle' in handler) world.idle.add(request);
  }

  async function answer(call: Call): Promise<Answer> {
    const request = `${call.method} ${call.path}`;
    const fault = world.faults.next(call.path);
    if (fault?.delay) await wait(fault.delay);
    if (fault?.body !== undefined) return new Answer(fault.body);
    try {
      const { code = 0, message = '服务器开小差了，请稍后再试', data: more, isDone } = fault ?? {};
      if (code && !isDone) throw refuse(code, message, more);
      const handler = handlers.get(request);
      if (!handler) return envelope(call, unanswered(request, world));
      const given = await handler(readAsk(call, world));
      const { values, data } = given instanceof Beside ? given : beside({}, given);
      if (code) throw refuse(code, message, Object.assign({}, data, more));
      world.log(`${request} 0`);
      return envelope(call, { dm_error: 0, err_msg: '操作成功', ...values, data });
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(request, error);
      const { code, message, data } = error instanceof Refusal ? error : refuse(500, '服务器内部错误');
      world.log(`${request} ${code} ${message}`);
      return envelope(call, { dm_error: code, err_msg: message, data });
    }
  }

  server.handle('/api/', answer);
  const elsewhere = [...handlers.keys()]
    .map((request) => request.split(' ')[1] ?? '')
    .filter((path) => !path.startsWith('/api/'));
  for (const path of new Set(elsewhere)) server.handle(path, answer);
}

/** Logs a request without a handler once. */
function unanswered(request: string, world: World) {
  if (!world.unanswered.has(request)) world.log(`No answer yet: ${request}`);
  world.unanswered.add(request);
  return { dm_error: 404, err_msg: `${request} 还没有回答` };
}

function readAsk(call: Call, world: World): Ask {
  // Uploads are bytes, whatever their header says.
  const body = call.path.startsWith('/api/') ? bodyOf(call) : {};
  if (Object.keys(body).length && body.ss_s !== signatureOf(body)) throw refuse(403, '签名错误');
  const params = new Params({ ...queryOf(call), ...withoutAddress(body, call.headers.host) });
  const session = params.text('session') || params.text('sid');
  const user = world.personOfSession(session);
  if (session && !user) throw refuse(604, '登录身份信息已过期，请重新登录');
  if (user) world.life.see(user.id);
  return {
    params,
    session,
    world,
    call,
    user,
    get me() {
      if (!user) throw refuse(401, '请先登录');
      return user;
    },
  };
}

const envelope = ({ headers }: Call, answer: object) =>
  new Answer(addressed(JSON.stringify(answer), headers.host), 'application/json');
