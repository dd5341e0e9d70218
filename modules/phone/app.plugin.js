const {
  AndroidConfig,
  withAndroidManifest,
  withGradleProperties,
  withMainActivity,
  withStringsXml,
} = require('expo/config-plugins');

/** What differs in the project that `expo prebuild` makes for Android. */
module.exports = (config) =>
  [onlyPhones, withoutBreaks, withLatestLinks, withNamedNotices].reduce((changed, change) => change(changed), config);

/** The other processors are those of emulators, for which `expo run:android` builds by itself. */
const onlyPhones = (config) =>
  withGradleProperties(config, (config) => {
    const built = config.modResults.find(({ key }) => key === 'reactNativeArchitectures');
    built.value = 'armeabi-v7a,arm64-v8a';
    return config;
  });

/**
 * Android would begin all views anew, and end the room in them, as soon as a Bluetooth key wakes or falls asleep, the
 * phone is folded, or its user wants larger or bolder letters or another language. Another `density` needs that: old
 * texts keep their pixels.
 */
const withoutBreaks = (config) =>
  withAndroidManifest(config, (config) => {
    const { $ } = AndroidConfig.Manifest.getMainActivityOrThrow(config.modResults);
    $['android:configChanges'] += '|navigation|colorMode|fontScale|fontWeightAdjustment|locale|layoutDirection';
    return config;
  });

/**
 * Whoever comes back to an app that Android has ended would follow the link again by which he once started it, and not
 * the one that brings him back. Nor does React Native hear of one that opens a new window of an app that still runs.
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

/** As the phone's settings call them. */
const withNamedNotices = (config) =>
  withStringsXml(config, (config) => {
    const name = AndroidConfig.Resources.buildResourceItem({
      name: 'expo_notifications_fallback_channel_name',
      value: '消息',
    });
    config.modResults = AndroidConfig.Strings.setStringItem([name], config.modResults);
    return config;
  });
