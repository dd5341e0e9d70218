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
  /** The steps in which a head may lean to a side, and how many there are to each. */
  private static final double STEP = Math.toRadians(3);
  private static final int FARTHEST = 9;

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
    float apart = faces[0].eyesDistance();
    double lean = leanOf(middle, apart);
    float right = (float) Math.cos(lean) * apart / 2;
    float down = (float) Math.sin(lean) * apart / 2;
    float[] found = {
      (middle.x - right) / WIDTH, (middle.y - down) / height, (middle.x + right) / WIDTH, (middle.y + down) / height
    };
    float[] last = eyes;
    if (last == null) onFound.accept(SystemClock.elapsedRealtime() - begin);
    // Half the way: the detector's aim shakes a little.
    else for (int i = 0; i < 4; i++) found[i] = (found[i] + last[i]) / 2;
    eyes = found;
    missed = 0;
  }

  /** How far a head leans to a side: the detector doesn't tell, but there both eyes are darkest. */
  private double leanOf(PointF middle, float apart) {
    float[] lights = new float[2 * FARTHEST + 1];
    float least = Float.MAX_VALUE;
    float most = 0;
    for (int i = 0; i < lights.length; i++) {
      float right = (float) Math.cos(STEP * (i - FARTHEST)) * apart / 2;
      float down = (float) Math.sin(STEP * (i - FARTHEST)) * apart / 2;
      lights[i] = lightOf(middle.x - right, middle.y - down, apart) + lightOf(middle.x + right, middle.y + down, apart);
      least = Math.min(least, lights[i]);
      most = Math.max(most, lights[i]);
    }
    double sum = 0;
    double weights = 0;
    // Angles that are nearly as dark count as well, and heads lean little more often than much.
    for (int i = 0; i < lights.length; i++) {
      double lean = STEP * (i - FARTHEST);
      double weight = Math.exp(-10 * (lights[i] - least) / (most - least + 8) - 4 * lean * lean);
      sum += lean * weight;
      weights += weight;
    }
    return sum / weights;
  }

  /** How light it is where an eye might be. */
  private float lightOf(float x, float y, float apart) {
    int radius = Math.round(0.13f * apart);
    int sum = 0;
    int count = 1;
    for (int j = -radius; j <= radius; j++)
      for (int i = -radius; i <= radius; i++) {
        int at = Math.round(y + j) * WIDTH + Math.round(x + i);
        if (i * i + j * j > radius * radius || at < 0 || at >= pixels.length) continue;
        sum += pixels[at] & 255;
        count++;
      }
    return (float) sum / count;
  }

  private static native void glimpse(ByteBuffer y, int[] form, int[] pixels, int width);
}
