const {
  AndroidConfig,
  withAndroidManifest,
  withGradleProperties,
  withMainActivity,
  withStringsXml,
} = require('expo/config-plugins');

/** Changes the Android project that `expo prebuild` creates. */
module.exports = (config) =>
  [onlyPhones, withoutBreaks, withLatestLinks, withNamedNotices].reduce((changed, change) => change(changed), config);

/** Builds for the processors of phones only. For emulators, `expo run:android` adds theirs. */
const onlyPhones = (config) =>
  withGradleProperties(config, (config) => {
    const built = config.modResults.find(({ key }) => key === 'reactNativeArchitectures');
    built.value = 'armeabi-v7a,arm64-v8a';
    return config;
  });

/**
 * Keeps the activity when a Bluetooth remote connects, the phone is folded, or the font or language changes. Android
 * would restart it otherwise, and end the room. A changed `density` still restarts it: texts would keep their old size.
 */
const withoutBreaks = (config) =>
  withAndroidManifest(config, (config) => {
    const { $ } = AndroidConfig.Manifest.getMainActivityOrThrow(config.modResults);
    $['android:configChanges'] += '|navigation|colorMode|fontScale|fontWeightAdjustment|locale|layoutDirection';
    return config;
  });

/**
 * Opens the latest link. After Android has ended the app, its next start from the list of recent apps would open the
 * old link again, and React Native misses a link that opens a new activity while the app runs.
 */
const withLatestLinks = (config) =>
  withMainActivity(config, (config) => {
    const begin = 'super.onCreate(null)';
    const { contents } = config.modResults;
    if (!contents.includes(begin)) throw new Error(`MainActivity has no ${begin}`);
    const isOld =
      'savedInstanceState != null || intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0';
    const withLink = `if (${isOld}) intent.data = null
    ${begin}
    reactHost?.onNewIntent(intent)
  }

  override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    super.onNewIntent(intent)`;
    config.modResults.contents = contents.replace(begin, withLink);
    return config;
  });

/** Names the app's notification channel in the phone's settings. */
const withNamedNotices = (config) =>
  withStringsXml(config, (config) => {
    const name = AndroidConfig.Resources.buildResourceItem({
      name: 'expo_notifications_fallback_channel_name',
      value: '消息',
    });
    config.modResults = AndroidConfig.Strings.setStringItem([name], config.modResults);
    return config;
  });
