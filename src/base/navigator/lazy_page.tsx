import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { emiter } from '#/base/events';
import type { NamedPage } from '#/base/navigation';
import { colors } from '#/base/theme';
import { FailedView } from './guarded';

/** Reads an argument as it was given; `orElse` where it is absent or null. */
export type ReadArg = <T>(key: string, orElse?: T) => T;
type Read<Props> = (arg: ReadArg) => Props;
type Load<Props> = () => Promise<{ default: ComponentType<Props> }>;

interface Code<Props> {
  load: Load<Props>;
  read?: Read<Props>;
  loaded?: ComponentType<Props>;
  meanwhile?: ReactNode;
}

/**
 * A page whose code is loaded when it is first opened. `read` makes its props from the arguments of the route;
 * `meanwhile` is in sight until the code is there.
 */
export function page<Props extends object>(
  load: Load<Props>,
  ...[read, meanwhile = <Loading />]: object extends Props
    ? [read?: Read<Props>, meanwhile?: ReactNode]
    : [read: Read<Props>, meanwhile?: ReactNode]
): NamedPage {
  const code: Code<Props> = { load, read, meanwhile };
  return { view: (args) => <LazyPage code={code} args={args} />, load: () => get(code) };
}

async function get<Props>(code: Code<Props>) {
  code.loaded ??= (await code.load()).default;
}

function LazyPage<Props extends object>({ code, args }: { code: Code<Props>; args: unknown }) {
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
  return <Page {...propsFrom(args, code.read)} />;
}

function propsFrom<Props>(args: unknown, read?: Read<Props>): Props {
  const given = (args ?? {}) as Record<string, unknown>;
  const arg = <T,>(key: string, orElse?: T) => (given[key] ?? orElse) as T;
  return read ? read(arg) : ({} as Props);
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

/** … before a page that is dark: a white one would flash. */
export const dusk = <Loading ground="#2a1a4a" />;

const styles = StyleSheet.create({ loading: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
