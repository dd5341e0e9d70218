import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';
import { expoModulesTypes, expoWithoutStartup, webDefine, webResolve } from './scripts/vite.shared.mts';

const src = fileURLToPath(new URL('./src', import.meta.url));
/** Without a browser Vitest would take the files for Node, which need a phone. */
const svg = fileURLToPath(new URL('./node_modules/react-native-svg/lib/module/index.js', import.meta.url));
const shared = {
  plugins: [expoModulesTypes(), expoWithoutStartup()],
  define: webDefine('test'),
  resolve: {
    ...webResolve,
    alias: [
      ...webResolve.alias,
      { find: /^#\//, replacement: `${src}/` },
      { find: /^react-native-svg$/, replacement: svg },
    ],
    mainFields: ['browser', 'module', 'main'],
  },
};
const common = {
  pool: 'threads' as const,
  setupFiles: ['./scripts/vitest.setup.ts'],
  testTimeout: 120_000, // a busy machine fails no test
  server: { deps: { inline: [/node_modules\/(@?expo|@?react-native|abort-controller)/] } },
};

// Test files share workers for speed, but no module: see scripts/vitest.setup.ts.
export default defineConfig({
  test: {
    projects: [
      {
        ...shared,
        test: {
          ...common,
          name: 'logic',
          isolate: false,
          environment: 'node',
          include: ['{src,sandbox,art}/**/*.test.ts'],
        },
      },
      {
        ...shared,
        test: {
          ...common,
          name: 'render',
          isolate: false,
          environment: 'happy-dom',
          include: ['src/**/*.test.tsx'],
        },
      },
      {
        ...shared,
        test: {
          ...common,
          name: 'journeys',
          pool: 'forks', // the sample hosts' connections end a whole process when only their thread ends
          environment: 'node',
          include: ['e2e/**/*.test.ts'],
          // A busy machine takes its time. What hangs ends after a minute by itself.
          testTimeout: 300_000,
          hookTimeout: 180_000,
          expect: { poll: { timeout: 30_000 } },
        },
      },
    ],
  },
});
