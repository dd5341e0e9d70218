const { withMainActivity } = require('expo/config-plugins');

/** Whoever comes back to an app that Android has ended would follow the link again by which he once started it. */
module.exports = (config) =>
  withMainActivity(config, (config) => {
    const begin = 'super.onCreate(null)';
    const { contents } = config.modResults;
    if (!contents.includes(begin)) throw new Error(`MainActivity has no ${begin}`);
    const isOld =
      'savedInstanceState != null || intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0';
    config.modResults.contents = contents.replace(begin, `if (${isOld}) intent.data = null\n    ${begin}`);
    return config;
  });
