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

/** Finds the eyes in the camera's pictures, on a thread of its own: a search takes longer than the next picture. */
final class EyeFinder {
  /** The width of the picture that is searched, in pixels. */
  private static final int WIDTH = 180;
  /** After so many pictures without a face, the face counts as gone. */
  private static final int PATIENCE = 5;
  /** The angles that are tried for a tilted head: one step, and the number of steps to each side. */
  private static final double STEP = Math.toRadians(3);
  private static final int FARTHEST = 9;

  private final DoubleConsumer onFound;
  private final ExecutorService thread = Executors.newSingleThreadExecutor();
  private final AtomicBoolean isBusy = new AtomicBoolean();
  private final FaceDetector.Face[] faces = new FaceDetector.Face[1];
  // Reused while the size stays the same: a detector's memory is freed only after a while.
  private FaceDetector detector;
  private Bitmap picture;
  private int[] pixels;
  private int missed;
  /** x and y of both eyes in the upright picture, from 0 to 1, the left one first. Null without a face. */
  volatile float[] eyes;

  /** `onFound` is called for each new face, with the time that the search took, in milliseconds. */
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
    // The mean with the last position: the detector's results jitter a little.
    else for (int i = 0; i < 4; i++) found[i] = (found[i] + last[i]) / 2;
    eyes = found;
    missed = 0;
  }

  /** The angle of a tilted head. The detector doesn't tell it; it is the one at which both eyes are darkest. */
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
    // The mean of all angles, weighted by how dark the eyes are there. Small angles are more likely than large ones.
    for (int i = 0; i < lights.length; i++) {
      double lean = STEP * (i - FARTHEST);
      double weight = Math.exp(-10 * (lights[i] - least) / (most - least + 8) - 4 * lean * lean);
      sum += lean * weight;
      weights += weight;
    }
    return sum / weights;
  }

  /** The mean brightness of a circle as large as an eye. */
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
