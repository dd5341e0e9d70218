package com.oney.WebRTCModule;

import android.media.AudioAttributes;
import android.util.SparseArray;
import com.facebook.react.bridge.ReactApplicationContext;
import java.lang.reflect.Field;
import java.util.Objects;
import org.webrtc.PeerConnection;

/** As what Android plays rooms. react-native-webrtc has no word for that, hence the package and the reflection. */
public final class Playout {
  private Playout() {}

  /** Null stands for a telephone call. Tells whether it could be changed. */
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

  /** It holds from the next beginning on. One connection speaks for all. */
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
