/*
 * Looks configs up by key, preferring the world's own entry to the static table, and builds a log
 * id from the uid.
 */
import type { Answers } from './answers';
import { remoteConfig } from './remote_config';

export const dorvZtAnswers: Answers = {
  'POST /api/v1/base/dynconfig/cfg/get': ({ params, world }) => {
    const keys = (params.all.keys ?? []) as string[];
    return { configs: keys.flatMap((key) => world.config.get(key) ?? entryOf(key)) };
  },

  'POST /api/v2/base/abtest/logid': ({ params }) => ({ logid: `sample_${params.text('uid', 'guest')}` }),
};

/**
 * An unknown key gives an empty array, which flatMap drops, so the reply has no entry for it.
 */
const entryOf = (key: string) => (remoteConfig[key] ? { key, ...remoteConfig[key] } : []);
