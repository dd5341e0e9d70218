package com.tesmar.morva.phone;

import android.graphics.Bitmap;
import android.graphics.BitmapFactory;
import android.util.Base64;
import com.facebook.react.bridge.ReactApplicationContext;
import com.facebook.react.bridge.ReactContextBaseJavaModule;
import com.facebook.react.bridge.ReactMethod;
import com.oney.WebRTCModule.videoEffects.ProcessorProvider;
import com.oney.WebRTCModule.videoEffects.VideoFrameProcessor;
import java.nio.ByteBuffer;
import java.util.Arrays;
import org.webrtc.SurfaceTextureHelper;
import org.webrtc.VideoFrame;

/** Applies the beauty filter and stickers to the camera's pictures: see modules/phone/beauty. */
public class BeautyModule extends ReactContextBaseJavaModule implements VideoFrameProcessor {
  static {
    System.loadLibrary("beauty");
  }

  private static final float[] PLAIN = new float[6];
  /** The width and height of a sticker in the filter, in pixels. */
  private static final int STICKER = 384;
  /** Every fifth picture is searched for eyes. With a sticker, which has to follow the face, every one is. */
  private static final int SELDOM = 5;

  private final EyeFinder finder;
  private volatile float[] look = PLAIN;
  private volatile ByteBuffer sticker;
  private int pictures;

  BeautyModule(ReactApplicationContext context) {
    super(context);
    finder = new EyeFinder(time -> context.emitDeviceEvent("faceFound", time));
    ProcessorProvider.addProcessor("beauty", () -> this);
  }

  @Override
  public String getName() {
    return "MorvaBeauty";
  }

  @ReactMethod
  public void setLook(double smooth, double white, double redden, double pink, double eyeEnlarge, double faceThin) {
    look =
        new float[] {
          (float) smooth, (float) white, (float) redden, (float) pink, (float) eyeEnlarge, (float) faceThin
        };
  }

  /** A picture in base64; none takes the last one off. */
  @ReactMethod
  public void wear(String picture) {
    byte[] file = Base64.decode(picture, Base64.DEFAULT);
    Bitmap read = BitmapFactory.decodeByteArray(file, 0, file.length);
    if (read == null) {
      sticker = null;
      return;
    }
    ByteBuffer pixels = ByteBuffer.allocateDirect(4 * STICKER * STICKER);
    Bitmap.createScaledBitmap(read, STICKER, STICKER, true).copyPixelsToBuffer(pixels);
    finder.eyes = null; // they may be out of date
    sticker = pixels;
  }

  /** On the thread that brings the pictures. */
  @Override
  public VideoFrame process(VideoFrame frame, SurfaceTextureHelper helper) {
    float[] look = this.look;
    ByteBuffer sticker = this.sticker;
    boolean isPlain = sticker == null && Arrays.equals(look, PLAIN);
    VideoFrame.I420Buffer picture = isPlain ? null : frame.getBuffer().toI420();
    if (picture == null) {
      frame.retain();
      return frame;
    }
    ByteBuffer y = picture.getDataY();
    int[] form = {
      picture.getWidth(), picture.getHeight(), picture.getStrideY(), picture.getStrideU(), frame.getRotation()
    };
    boolean isShaped = sticker != null || look[4] > 0 || look[5] > 0;
    if (sticker != null || isShaped && pictures++ % SELDOM == 0) finder.look(y, form);
    paint(y, picture.getDataU(), picture.getDataV(), form, look, isShaped ? finder.eyes : null, sticker);
    return new VideoFrame(picture, frame.getRotation(), frame.getTimestampNs());
  }

  /** `form`: width, height, the strides of `y` and the others, and the rotation. */
  private static native void paint(
      ByteBuffer y, ByteBuffer u, ByteBuffer v, int[] form, float[] look, float[] eyes, ByteBuffer sticker);
}
