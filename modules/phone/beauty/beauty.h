#pragma once
#include <stdint.h>

/**
 * A camera's picture in YUV 4:2:0. From one value of `u` or `v` to the next it is one byte in I420, two in NV12. Turned
 * clockwise by `rotation` degrees it stands upright.
 */
struct picture {
  uint8_t *y, *u, *v;
  int width, height, y_stride, uv_stride, uv_step, rotation;
};

/** How strongly the picture is changed, each from 0 to 1. */
struct look {
  float smooth, white, redden, pink, eye_enlarge, face_thin;
};

/** Where the eyes are in the upright picture, from 0 to 1: first the one at its left. */
struct eyes {
  float left_x, left_y, right_x, right_y;
};

/**
 * What a face wears: `size` rows of as many pixels, each red, green, blue and opacity, the colours multiplied by that.
 * The eyes lie in its middle, a sixth of its width apart.
 */
struct sticker {
  const uint8_t *pixels;
  int size;
};

/** Makes skin smoother, lighter and rosier. */
void paint_skin(const struct picture *, const struct look *);

/** Gives a face another shape, and lays a sticker on it if there is one. */
void paint_face(const struct picture *, const struct look *, const struct eyes *, const struct sticker *);

/** The upright picture in grey, as small as it is asked for, by which others find eyes: each pixel as 0xffRRGGBB. */
void glimpse(const struct picture *, uint32_t *pixels, int width, int height);

static inline float within(float least, float most, float value) {
  return value < least ? least : value > most ? most : value;
}
