package com.oney.WebRTCModule;

import android.media.AudioAttributes;
import android.util.SparseArray;
import com.facebook.react.bridge.ReactApplicationContext;
import java.lang.reflect.Field;
import java.util.Objects;
import org.webrtc.PeerConnection;

/** Sets whether Android plays rooms as music or as a call. react-native-webrtc has no option for it. */
public final class Playout {
  private Playout() {}

  /** `use`: null for a call. Returns whether it could be set. */
  public static boolean playAs(AudioAttributes use, ReactApplicationContext context) {
    WebRTCModule module = context.getNativeModule(WebRTCModule.class);
    if (module == null) return false;
    try {
      Object output = fieldOf(module.mAudioDeviceModule, "audioOutput").get(module.mAudioDeviceModule);
      Field attributes = fieldOf(output, "audioAttributes");
      SparseArray<?> peers = (SparseArray<?>) fieldOf(module, "mPeerConnectionObservers").get(module);
      if (!Objects.equals(use, attributes.get(output))) {
        attributes.set(output, use);
        ThreadUtils.runOnExecutor(() -> restart(peers));
      }
      return true;
    } catch (ReflectiveOperationException otherVersion) {
      return false;
    }
  }

  /** The new setting applies when playing starts again. One connection restarts it for all. */
  private static void restart(SparseArray<?> peers) {
    if (peers.size() == 0) return;
    PeerConnection peer = ((PeerConnectionObserver) peers.valueAt(0)).getPeerConnection();
    peer.setAudioPlayout(false);
    peer.setAudioPlayout(true);
  }

  private static Field fieldOf(Object owner, String name) throws NoSuchFieldException {
    Field field = owner.getClass().getDeclaredField(name);
    field.setAccessible(true);
    return field;
  }
}
