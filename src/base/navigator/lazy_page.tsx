import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { emiter } from '#/base/events';
import type { NamedPage } from '#/base/navigation';
import { colors } from '#/base/theme';
import { FailedView } from './guarded';

/** A prop that comes from an argument of the route; `orElse` where that is absent or null. */
export function arg<K extends string>(key: K): Arg<K, undefined>;
export function arg<K extends string, T>(key: K, orElse: T): Arg<K, T>;
export function arg<T>(key: string, orElse?: T) {
  return new Arg(key, orElse);
}

class Arg<K extends string, T> {
  constructor(
    readonly key: K,
    readonly orElse: T,
  ) {}
}

/** `void`: what a page draws is left aside, for it may depend on the pages that it opens. */
type PropsOf<M> = M extends { default: (props: infer P) => void } ? OrNone<P> : never;
type OrNone<P> = unknown extends P ? Record<never, never> : P;
/** Where the props come from: each is an `arg`, or stands there as it is. */
type Sources<P> = { [N in keyof P]: P[N] | Arg<string, P[N] | undefined> };
type Given<P, S> = {
  [N in keyof P & keyof S as S[N] extends Arg<string, unknown> ? S[N]['key'] : never]:
    | P[N]
    | (S[N] extends Arg<string, undefined> ? never : undefined);
};
/** The arguments as a caller may write them: without those that may be undefined. */
type Brief<G> = Flat<
  { [K in keyof G as undefined extends G[K] ? never : K]: G[K] } & {
    [K in keyof G as undefined extends G[K] ? K : never]?: G[K];
  }
>;
type Flat<T> = T extends infer U ? { [K in keyof U]: U[K] } : never;
type ArgsOf<G> = [keyof G] extends [never] ? [] : object extends G ? [args?: G] : [args: G];

interface Code {
  load: () => Promise<unknown>;
  sources?: object;
  loaded?: ComponentType;
  meanwhile?: ReactNode;
}

/**
 * A page whose code is loaded when it is first opened. `sources` tell where its props come from; `meanwhile` is in sight
 * until the code is there.
 */
export function page<M, const S extends Sources<PropsOf<M>>>(
  load: () => Promise<M>,
  ...[sources, meanwhile = <Loading />]: object extends PropsOf<M>
    ? [sources?: S, meanwhile?: ReactNode]
    : [sources: S, meanwhile?: ReactNode]
): NamedPage<ArgsOf<Brief<Given<PropsOf<M>, S>>>> {
  const code: Code = { load, sources, meanwhile };
  return { view: (...[args]) => <LazyPage code={code} args={args} />, load: () => get(code) };
}

async function get(code: Code) {
  code.loaded ??= ((await code.load()) as { default: ComponentType }).default;
}

function LazyPage({ code, args }: { code: Code; args: unknown }) {
  const [state, setState] = useState<'loading' | 'failed' | 'loaded'>(code.loaded ? 'loaded' : 'loading');
  useEffect(() => {
    if (state !== 'loading') return;
    get(code).then(
      () => setState('loaded'),
      (error) => {
        emiter.emit('view_failed', error);
        setState('failed');
      },
    );
  }, [state, code]);

  const Page = code.loaded;
  if (state === 'failed') return <FailedView onRetry={() => setState('loading')} />;
  if (!Page) return code.meanwhile;
  return <Page {...propsFrom(args, code.sources)} />;
}

function propsFrom(args: unknown, sources: object = {}) {
  const given = (args ?? {}) as Record<string, unknown>;
  const read = (source: unknown) => (source instanceof Arg ? (given[source.key] ?? source.orElse) : source);
  return Object.fromEntries(Object.entries(sources).map(([name, source]) => [name, read(source)]));
}

/** An empty page, and a sign of life where the code takes its time. */
function Loading({ ground }: { ground?: string }) {
  const [late, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), 150);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View style={[styles.loading, { backgroundColor: ground }]}>
      {late && <ActivityIndicator color={colors.accentSoft} />}
    </View>
  );
}

/** Stands there before a page that is dark: a white one would flash. */
export const dusk = <Loading ground="#2a1a4a" />;

const styles = StyleSheet.create({ loading: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
