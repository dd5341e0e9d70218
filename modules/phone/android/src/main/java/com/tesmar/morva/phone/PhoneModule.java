package com.tesmar.morva.phone;

import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.content.IntentFilter;
import android.media.AudioManager;
import androidx.core.content.ContextCompat;
import com.facebook.react.bridge.Arguments;
import com.facebook.react.bridge.LifecycleEventListener;
import com.facebook.react.bridge.Promise;
import com.facebook.react.bridge.ReactApplicationContext;
import com.facebook.react.bridge.ReactContextBaseJavaModule;
import com.facebook.react.bridge.ReactMethod;
import com.facebook.react.bridge.UiThreadUtil;
import com.facebook.react.jstasks.HeadlessJsTaskConfig;
import com.facebook.react.jstasks.HeadlessJsTaskContext;

/** Functions of Android that the app needs and no library offers. */
public class PhoneModule extends ReactContextBaseJavaModule implements LifecycleEventListener {
  /** In the background the app's timers run every `PAUSE` milliseconds, for `MOMENT` milliseconds. */
  private static final int PAUSE = 5000;
  private static final int MOMENT = 500;

  private final ReactApplicationContext context;
  private final AudioManager audio;
  private final Room room;
  private final Runnable turn = this::runTimers;
  /** The headphones were removed: the sound is about to move to the loudspeaker. */
  private final BroadcastReceiver headphones =
      new BroadcastReceiver() {
        @Override
        public void onReceive(Context phone, Intent notice) {
          context.emitDeviceEvent("headphonesOff");
        }
      };
  private volatile boolean isInRoom;
  /** Starts `RunningService`. Null while the app need not run in the background. */
  private Intent service;

  PhoneModule(ReactApplicationContext context) {
    super(context);
    this.context = context;
    audio = (AudioManager) context.getSystemService(Context.AUDIO_SERVICE);
    room = new Room(context);
    context.addLifecycleEventListener(this);
    IntentFilter isOff = new IntentFilter(AudioManager.ACTION_AUDIO_BECOMING_NOISY);
    ContextCompat.registerReceiver(context, headphones, isOff, ContextCompat.RECEIVER_NOT_EXPORTED);
  }

  @Override
  public String getName() {
    return "MorvaPhone";
  }

  @ReactMethod
  public void keepRunning(String title, String text) {
    UiThreadUtil.runOnUiThread(() -> {
      if (service == null) runTimers();
      service = RunningService.saying(context, title, text);
      onHostResume();
    });
  }

  @ReactMethod
  public void rest() {
    UiThreadUtil.runOnUiThread(() -> {
      if (service == null) return;
      context.stopService(service);
      UiThreadUtil.removeOnUiThread(turn);
      service = null;
    });
  }

  /**
   * In the background React Native runs timers only during a task, and then checks them 60 times a second. In rooms a
   * task is always running; otherwise a short one now and then saves power.
   */
  private void runTimers() {
    int lasts = isInRoom ? 2 * PAUSE : MOMENT;
    HeadlessJsTaskContext.getInstance(context)
        .startTask(new HeadlessJsTaskConfig("running", Arguments.createMap(), lasts, true));
    UiThreadUtil.runOnUiThread(turn, PAUSE);
  }

  @Override
  public void invalidate() {
    context.unregisterReceiver(headphones);
    UiThreadUtil.removeOnUiThread(turn);
    room.leave();
  }

  /** Also called after each permission dialog, so that the service can use what was granted. */
  @Override
  public void onHostResume() {
    context.runOnNativeModulesQueueThread(room::comeBack);
    if (service == null) return;
    try {
      context.startService(service);
    } catch (IllegalStateException notInFront) {
      // Called again when the app comes to the front.
    }
  }

  @Override
  public void onHostPause() {}

  @Override
  public void onHostDestroy() {}

  @ReactMethod
  public void setInRoom(boolean isInRoom, boolean isSpeaking) {
    this.isInRoom = isInRoom;
    if (isInRoom) room.enter(isSpeaking);
    else room.leave();
  }

  @ReactMethod
  public void findPlace(Promise promise) {
    UiThreadUtil.runOnUiThread(() -> new PlaceSearch(context, promise).begin());
  }

  /** During a telephone call everything is muted. In a room nothing is, even on a muted phone. */
  @ReactMethod(isBlockingSynchronousMethod = true)
  public boolean isMuted() {
    if (isInRoom) return room.isSilenced;
    return audio.getRingerMode() != AudioManager.RINGER_MODE_NORMAL || audio.getMode() == AudioManager.MODE_IN_CALL;
  }

  @ReactMethod(isBlockingSynchronousMethod = true)
  public boolean isSilent() {
    return audio.getRingerMode() == AudioManager.RINGER_MODE_SILENT;
  }
}
