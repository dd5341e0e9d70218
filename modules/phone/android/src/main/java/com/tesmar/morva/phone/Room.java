package com.tesmar.morva.phone;

import android.content.Context;
import android.media.AudioAttributes;
import android.media.AudioDeviceCallback;
import android.media.AudioDeviceInfo;
import android.media.AudioManager;
import android.os.Build;
import android.os.Handler;
import android.os.Looper;
import android.os.PowerManager;
import com.facebook.react.bridge.ReactApplicationContext;
import com.oney.WebRTCModule.Playout;
import java.util.Arrays;
import java.util.List;

/**
 * While its user is in a room, the phone stays awake behind a dark screen. Other apps' music gives way to the room, and
 * it gives way to a telephone call. Whoever listens hears it as he hears music. For whoever speaks it is a call, or the
 * others would hear themselves: it comes from his headphones, or from the loudspeaker where he has none, and follows as
 * he puts them on and off.
 */
final class Room extends AudioDeviceCallback implements AudioManager.OnAudioFocusChangeListener {
  /** Of a call: the first of them that is there is heard. */
  private static final int[] OUTPUTS = {
    AudioDeviceInfo.TYPE_WIRED_HEADSET,
    AudioDeviceInfo.TYPE_WIRED_HEADPHONES,
    AudioDeviceInfo.TYPE_USB_HEADSET,
    AudioDeviceInfo.TYPE_USB_DEVICE,
    AudioDeviceInfo.TYPE_HEARING_AID,
    AudioDeviceInfo.TYPE_BLE_HEADSET,
    AudioDeviceInfo.TYPE_BLUETOOTH_SCO,
    AudioDeviceInfo.TYPE_BUILTIN_SPEAKER,
  };

  private static final AudioAttributes MUSIC =
      new AudioAttributes.Builder()
          .setUsage(AudioAttributes.USAGE_MEDIA)
          .setContentType(AudioAttributes.CONTENT_TYPE_SPEECH)
          .build();

  private static final boolean CAN_CHOOSE = Build.VERSION.SDK_INT >= Build.VERSION_CODES.S;

  private final ReactApplicationContext context;
  private final AudioManager audio;
  private final PowerManager.WakeLock awake;
  private boolean isCall;
  /** Another app has all sound for a moment. */
  volatile boolean isSilenced;

  Room(ReactApplicationContext context) {
    this.context = context;
    audio = (AudioManager) context.getSystemService(Context.AUDIO_SERVICE);
    PowerManager power = (PowerManager) context.getSystemService(Context.POWER_SERVICE);
    awake = power.newWakeLock(PowerManager.PARTIAL_WAKE_LOCK, "morva:room");
    awake.setReferenceCounted(false);
  }

  /** Also as he begins to speak and ends, and when another part of the app may have led the sound elsewhere. */
  void enter(boolean isSpeaking) {
    awake.acquire();
    boolean isMusic = Playout.playAs(isSpeaking ? null : MUSIC, context) && !isSpeaking;
    if (isMusic) endCall();
    else beginCall();
    takeSound();
  }

  /**
   * Its user looks at the room again. Not every app gives back what it had, and whoever has lost all sound for good hears
   * of no telephone call any more. One that goes on keeps it.
   */
  void comeBack() {
    if (awake.isHeld()) takeSound();
  }

  private void takeSound() {
    int stream = isCall ? AudioManager.STREAM_VOICE_CALL : AudioManager.STREAM_MUSIC;
    int answer = audio.requestAudioFocus(this, stream, AudioManager.AUDIOFOCUS_GAIN);
    boolean isGiven = answer == AudioManager.AUDIOFOCUS_REQUEST_GRANTED;
    if (isGiven && isSilenced) onAudioFocusChange(AudioManager.AUDIOFOCUS_GAIN);
  }

  void leave() {
    audio.abandonAudioFocus(this);
    if (isSilenced) onAudioFocusChange(AudioManager.AUDIOFOCUS_GAIN);
    endCall();
    awake.release();
  }

  private void beginCall() {
    isCall = true;
    audio.setMode(AudioManager.MODE_IN_COMMUNICATION);
    audio.registerAudioDeviceCallback(this, new Handler(Looper.myLooper())); // not the main thread: it can take a while
    choose();
  }

  private void endCall() {
    isCall = false;
    audio.unregisterAudioDeviceCallback(this);
    if (CAN_CHOOSE) audio.clearCommunicationDevice();
    else lead(AudioDeviceInfo.TYPE_UNKNOWN);
    audio.setMode(AudioManager.MODE_NORMAL);
  }

  /** What plays on for good elsewhere was begun by its user: he hears both until he is back. */
  @Override
  public void onAudioFocusChange(int change) {
    boolean wasSilenced = isSilenced;
    isSilenced = change == AudioManager.AUDIOFOCUS_LOSS_TRANSIENT;
    if (wasSilenced && !isSilenced) context.runOnNativeModulesQueueThread(this::leadBack);
    context.emitDeviceEvent("roomIsHeard", !isSilenced);
  }

  /** A telephone call leaves all sound at the phone's earpiece, also one that was refused. */
  private void leadBack() {
    if (isCall) choose();
    else endCall();
  }

  @Override
  public void onAudioDevicesAdded(AudioDeviceInfo[] added) {
    choose();
  }

  @Override
  public void onAudioDevicesRemoved(AudioDeviceInfo[] removed) {
    choose();
  }

  private void choose() {
    List<AudioDeviceInfo> devices =
        CAN_CHOOSE
            ? audio.getAvailableCommunicationDevices()
            : Arrays.asList(audio.getDevices(AudioManager.GET_DEVICES_OUTPUTS));
    for (int output : OUTPUTS)
      for (AudioDeviceInfo device : devices) {
        if (device.getType() != output) continue;
        if (CAN_CHOOSE) audio.setCommunicationDevice(device);
        else lead(output);
        return;
      }
  }

  /** Before Android 12: what has a wire comes first by itself. It holds for all apps. */
  private void lead(int output) {
    if (isSilenced) return; // he may hold the phone to his ear: that sound is another app's to lead
    boolean isWireless = output == AudioDeviceInfo.TYPE_BLUETOOTH_SCO;
    if (isWireless != audio.isBluetoothScoOn()) {
      if (isWireless) audio.startBluetoothSco();
      else audio.stopBluetoothSco();
      audio.setBluetoothScoOn(isWireless);
    }
    audio.setSpeakerphoneOn(output == AudioDeviceInfo.TYPE_BUILTIN_SPEAKER);
  }
}
