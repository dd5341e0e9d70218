#include "beauty.h"
#include <jni.h>
#include <math.h>

// The native functions of BeautyModule.java and EyeFinder.java.

static struct picture picture_of(JNIEnv *env, jobject y, jintArray form) {
  jint told[5];
  (*env)->GetIntArrayRegion(env, form, 0, 5, told);
  return (struct picture){
      .y = (*env)->GetDirectBufferAddress(env, y),
      .width = told[0],
      .height = told[1],
      .y_stride = told[2],
      .uv_stride = told[3],
      .uv_step = 1,
      .rotation = told[4],
  };
}

JNIEXPORT void JNICALL Java_com_tesmar_morva_phone_BeautyModule_paint(JNIEnv *env, jclass module, jobject y, jobject u,
                                                                      jobject v, jintArray form, jfloatArray strengths,
                                                                      jfloatArray places, jobject worn) {
  struct picture picture = picture_of(env, y, form);
  picture.u = (*env)->GetDirectBufferAddress(env, u);
  picture.v = (*env)->GetDirectBufferAddress(env, v);
  jfloat told[6];
  (*env)->GetFloatArrayRegion(env, strengths, 0, 6, told);
  const struct look look = {told[0], told[1], told[2], told[3], told[4], told[5]};
  paint_skin(&picture, &look);
  if (!places) return;
  (*env)->GetFloatArrayRegion(env, places, 0, 4, told);
  const struct eyes eyes = {told[0], told[1], told[2], told[3]};
  struct sticker sticker;
  if (worn) {
    sticker.pixels = (*env)->GetDirectBufferAddress(env, worn);
    sticker.size = sqrt((*env)->GetDirectBufferCapacity(env, worn) / 4);
  }
  paint_face(&picture, &look, &eyes, worn ? &sticker : NULL);
}

JNIEXPORT void JNICALL Java_com_tesmar_morva_phone_EyeFinder_glimpse(JNIEnv *env, jclass finder, jobject y,
                                                                     jintArray form, jintArray pixels, jint width) {
  const struct picture picture = picture_of(env, y, form);
  const int height = (*env)->GetArrayLength(env, pixels) / width;
  jint *into = (*env)->GetIntArrayElements(env, pixels, NULL);
  if (!into) return;
  glimpse(&picture, (uint32_t *)into, width, height);
  (*env)->ReleaseIntArrayElements(env, pixels, into, 0);
}
