import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { emiter } from '#/base/events';
import type { NamedPage } from '#/base/navigation';
import { colors } from '#/base/theme';
import { FailedView } from './guarded';

/**
 * A page whose code is loaded when it is first opened. `sources` has its props: each as it is, or an `arg` of the route.
 * `meanwhile` is in sight until the code is there.
 */
export function page<M extends Module<[]>>(
  load: () => Promise<M>,
  sources?: undefined,
  meanwhile?: ReactNode,
): NamedPage<[]>;
export function page<M, const S extends Sources<PropsOf<M>>>(
  load: () => Promise<M>,
  sources: S,
  meanwhile?: ReactNode,
): NamedPage<ArgsOf<PropsOf<M>, S>>;
export function page(load: () => Promise<unknown>, sources?: object, meanwhile: ReactNode = <Loading />): NamedPage {
  const code: Code = { load, sources, meanwhile };
  return { view: (args) => <LazyPage code={code} args={args} />, load: () => get(code) };
}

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

/** `void`: what a page draws is left aside, for it depends on the pages that it opens. */
type Module<Props extends unknown[]> = { default: (...props: Props) => void };
type PropsOf<M> = M extends Module<[infer P]> ? P : never;
type Sources<P> = { [N in keyof P]: P[N] | Arg<string, P[N] | undefined> };

/** What follows the name where the page is opened: nothing, or an object with the arguments. */
type ArgsOf<P, S, A = Brief<Read<P, S>>> = [keyof A] extends [never] ? [] : object extends A ? [args?: A] : [args: A];
/** The arguments, with the types of their props; undefined, too, where something stands in. */
type Read<P, S> = {
  [N in keyof P & keyof S as S[N] extends Arg<string, unknown> ? S[N]['key'] : never]:
    | P[N]
    | (S[N] extends Arg<string, undefined> ? never : undefined);
};
/** What may be undefined may be left out. */
type Brief<A> = Flat<
  { [K in keyof A as undefined extends A[K] ? never : K]: A[K] } & {
    [K in keyof A as undefined extends A[K] ? K : never]?: A[K];
  }
>;
type Flat<T> = T extends infer U ? { [K in keyof U]: U[K] } : never;

interface Code {
  load: () => Promise<unknown>;
  sources?: object;
  loaded?: ComponentType;
  meanwhile: ReactNode;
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
    <View style={[s.loading, { backgroundColor: ground }]}>
      {late && <ActivityIndicator color={colors.accentSoft} />}
    </View>
  );
}

/** Stands there before a page that is dark: a white one would flash. */
export const dusk = <Loading ground={colors.dusk} />;

const s = StyleSheet.create({ loading: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
