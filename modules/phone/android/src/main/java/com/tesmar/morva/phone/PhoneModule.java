package com.tesmar.morva.phone;

import android.content.Intent;
import com.facebook.react.bridge.Arguments;
import com.facebook.react.bridge.LifecycleEventListener;
import com.facebook.react.bridge.Promise;
import com.facebook.react.bridge.ReactApplicationContext;
import com.facebook.react.bridge.ReactContextBaseJavaModule;
import com.facebook.react.bridge.ReactMethod;
import com.facebook.react.bridge.UiThreadUtil;
import com.facebook.react.jstasks.HeadlessJsTaskConfig;
import com.facebook.react.jstasks.HeadlessJsTaskContext;

/** What the app needs of Android, and no library offers. */
public class PhoneModule extends ReactContextBaseJavaModule implements LifecycleEventListener {
  private final ReactApplicationContext context;
  private final Room room;
  /** Starts the service for as long as the app is to go on in the background. */
  private Intent service;
  private int task;

  PhoneModule(ReactApplicationContext context) {
    super(context);
    this.context = context;
    room = new Room(context);
    context.addLifecycleEventListener(this);
  }

  @Override
  public String getName() {
    return "MorvaPhone";
  }

  /** In the background too, where timers of the app would stand still without a task. */
  @ReactMethod
  public void keepRunning(String title, String text) {
    UiThreadUtil.runOnUiThread(() -> {
      if (service == null) task = tasks().startTask(new HeadlessJsTaskConfig("running", Arguments.createMap(), 0, true));
      service = RunningService.saying(context, title, text);
      onHostResume();
    });
  }

  @ReactMethod
  public void rest() {
    UiThreadUtil.runOnUiThread(() -> {
      if (service == null) return;
      context.stopService(service);
      tasks().finishTask(task);
      service = null;
    });
  }

  /** Comes after each question for a permission, too: the service learns what it may use by now. */
  @Override
  public void onHostResume() {
    if (service == null) return;
    try {
      context.startService(service);
    } catch (IllegalStateException notInFront) {
      // It starts as soon as the app is.
    }
  }

  @Override
  public void onHostPause() {}

  @Override
  public void onHostDestroy() {}

  @ReactMethod
  public void setInRoom(boolean isInRoom) {
    if (isInRoom) room.enter();
    else room.leave();
  }

  @ReactMethod
  public void findPlace(Promise promise) {
    UiThreadUtil.runOnUiThread(() -> new PlaceSearch(context, promise).begin());
  }

  private HeadlessJsTaskContext tasks() {
    return HeadlessJsTaskContext.getInstance(context);
  }
}
