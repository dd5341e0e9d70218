package com.tesmar.morva.phone;

import android.graphics.Bitmap;
import android.graphics.PointF;
import android.media.FaceDetector;
import android.os.SystemClock;
import java.nio.ByteBuffer;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.concurrent.atomic.AtomicBoolean;
import java.util.function.DoubleConsumer;

/** Finds the eyes of whoever is before the camera: on a thread of its own, as it takes longer than a picture lasts. */
final class EyeFinder {
  /** Of what it looks at, in pixels. */
  private static final int WIDTH = 180;
  /** So often it may miss a face before that counts as gone. */
  private static final int PATIENCE = 5;

  private final DoubleConsumer onFound;
  private final ExecutorService thread = Executors.newSingleThreadExecutor();
  private final AtomicBoolean isBusy = new AtomicBoolean();
  private final FaceDetector.Face[] faces = new FaceDetector.Face[1];
  // Kept while the size stays: the memory that a detector takes is free again only after a while.
  private FaceDetector detector;
  private Bitmap picture;
  private int[] pixels;
  private int missed;
  /** Two places in the upright picture, from 0 to 1, first the one at its left; null while there are none. */
  volatile float[] eyes;

  /** `onFound` hears of a face that wasn't there before: how long it took to find it, in milliseconds. */
  EyeFinder(DoubleConsumer onFound) {
    this.onFound = onFound;
  }

  /** `form` as in BeautyModule. */
  void look(ByteBuffer y, int[] form) {
    if (!isBusy.compareAndSet(false, true)) return;
    boolean isUpright = form[4] % 180 == 0;
    int height = WIDTH * form[isUpright ? 1 : 0] / form[isUpright ? 0 : 1];
    if (picture == null || picture.getHeight() != height) {
      detector = new FaceDetector(WIDTH, height, 1);
      picture = Bitmap.createBitmap(WIDTH, height, Bitmap.Config.RGB_565);
      pixels = new int[WIDTH * height];
    }
    glimpse(y, form, pixels, WIDTH);
    thread.execute(
        () -> {
          find(height);
          isBusy.set(false);
        });
  }

  private void find(int height) {
    long begin = SystemClock.elapsedRealtime();
    picture.setPixels(pixels, 0, WIDTH, 0, 0, WIDTH, height);
    if (detector.findFaces(picture, faces) == 0) {
      if (++missed > PATIENCE) eyes = null;
      return;
    }
    PointF middle = new PointF();
    faces[0].getMidPoint(middle);
    float half = faces[0].eyesDistance() / 2;
    float[] found = {(middle.x - half) / WIDTH, middle.y / height, (middle.x + half) / WIDTH, middle.y / height};
    float[] last = eyes;
    if (last == null) onFound.accept(SystemClock.elapsedRealtime() - begin);
    // Half the way: the detector's aim shakes a little.
    else for (int i = 0; i < 4; i++) found[i] = (found[i] + last[i]) / 2;
    eyes = found;
    missed = 0;
  }

  private static native void glimpse(ByteBuffer y, int[] form, int[] pixels, int width);
}
