import { expect, test, vi } from 'vitest';
import { afterIndexKeys, beforeIndexKeys, beforeLogonKeys } from '#/api/config_keys';
import { Logger } from '#/base/logger';
import { afterIndex } from '#/control/config/after_index';
import { beforeIndex } from '#/control/config/before_index';
import { beforeLogon } from '#/control/config/before_logon';
import { take } from '#/control/config/setting';
import { whenNeeded } from '#/control/config/when_needed';
import { remoteConfig } from './remote_config';

test('the configuration has all keys that the app reads, in the right form', () => {
  const settings = { ...beforeLogon, ...beforeIndex, ...afterIndex, ...whenNeeded };
  const asked = [...beforeLogonKeys, ...beforeIndexKeys, ...afterIndexKeys];
  expect([...asked, ...Object.keys(settings)].filter((key) => !(key in remoteConfig))).toEqual([]);

  const failed = vi.spyOn(Logger, 'error');
  const entries = Object.entries(remoteConfig).map(([key, entry]) => ({ key, ...entry }));
  take({}, settings, entries);
  expect(failed.mock.calls).toEqual([]);
});
