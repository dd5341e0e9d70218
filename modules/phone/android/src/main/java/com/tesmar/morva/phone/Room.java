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
 * Arranges the phone's sound while the user is in a room, and keeps the phone awake with its screen off. Other apps'
 * music pauses for the room, and the room is silent during a telephone call. For listeners the room plays as music. For
 * a user on the mic it plays as a call, because Android cancels echoes only in calls; the sound then goes to the
 * headphones, or to the loudspeaker without any.
 */
final class Room extends AudioDeviceCallback implements AudioManager.OnAudioFocusChangeListener {
  /** Where the sound of a call goes: to the first of these that is connected. */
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
  /** Another app, usually the telephone, has taken the sound for a while. */
  volatile boolean isSilenced;

  Room(ReactApplicationContext context) {
    this.context = context;
    audio = (AudioManager) context.getSystemService(Context.AUDIO_SERVICE);
    PowerManager power = (PowerManager) context.getSystemService(Context.POWER_SERVICE);
    awake = power.newWakeLock(PowerManager.PARTIAL_WAKE_LOCK, "morva:room");
    awake.setReferenceCounted(false);
  }

  /** Called again when the user joins or leaves the mic, and when a web page may have rerouted the sound. */
  void enter(boolean isSpeaking) {
    awake.acquire();
    boolean isMusic = Playout.playAs(isSpeaking ? null : MUSIC, context) && !isSpeaking;
    if (isMusic) endCall();
    else beginCall();
    takeSound();
  }

  /**
   * Requests the sound again when the app comes to the front: not every app returns it, and without it Android doesn't
   * report telephone calls. A call that is still running keeps the sound.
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
    audio.registerAudioDeviceCallback(this, new Handler(Looper.myLooper())); // off the main thread: it can take a while
    choose();
  }

  private void endCall() {
    isCall = false;
    audio.unregisterAudioDeviceCallback(this);
    if (CAN_CHOOSE) audio.clearCommunicationDevice();
    else lead(AudioDeviceInfo.TYPE_UNKNOWN);
    audio.setMode(AudioManager.MODE_NORMAL);
  }

  /** An app that takes the sound for good was started by the user: both are heard until the user comes back. */
  @Override
  public void onAudioFocusChange(int change) {
    boolean wasSilenced = isSilenced;
    isSilenced = change == AudioManager.AUDIOFOCUS_LOSS_TRANSIENT;
    if (wasSilenced && !isSilenced) context.runOnNativeModulesQueueThread(this::leadBack);
    context.emitDeviceEvent("roomIsHeard", !isSilenced);
  }

  /** After a telephone call, even a refused one, all sound goes to the phone's earpiece. */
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

  /** Before Android 12. Wired devices come first by themselves. This changes the output of all apps. */
  private void lead(int output) {
    if (isSilenced) return; // during a telephone call, the telephone decides
    boolean isWireless = output == AudioDeviceInfo.TYPE_BLUETOOTH_SCO;
    if (isWireless != audio.isBluetoothScoOn()) {
      if (isWireless) audio.startBluetoothSco();
      else audio.stopBluetoothSco();
      audio.setBluetoothScoOn(isWireless);
    }
    audio.setSpeakerphoneOn(output == AudioDeviceInfo.TYPE_BUILTIN_SPEAKER);
  }
}
