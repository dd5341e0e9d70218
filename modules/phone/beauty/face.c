#include "beauty.h"
#include <math.h>
#include <stdlib.h>

/** One value of every `step` bytes: a picture's light, or one of its colours. */
struct plane {
  uint8_t *values;
  int width, height, stride, step;
};

/** Its middle lies between the eyes. From there to the right one it is half of `right` and `down`. */
struct face {
  float x, y, right, down, apart;
};

/** Where a place of the upright picture lies in that of the camera. */
static void find(const struct picture *p, float x, float y, float *across, float *down) {
  const int lies = p->rotation % 180 != 0, ends = p->rotation >= 180;
  *across = p->width * (lies ? (ends ? 1 - y : y) : (ends ? 1 - x : x));
  *down = p->height * (lies ? (ends ? x : 1 - x) : (ends ? 1 - y : y));
}

void glimpse(const struct picture *p, uint32_t *pixels, int width, int height) {
  for (int j = 0; j < height; j++)
    for (int i = 0; i < width; i++) {
      float x, y;
      find(p, (i + 0.5f) / width, (j + 0.5f) / height, &x, &y);
      *pixels++ = 0xff000000 | p->y[(int)y * p->y_stride + (int)x] * 0x010101u;
    }
}

/** The value at a place between four others. */
static float between(const uint8_t *values, int stride, int step, float x, float y) {
  const uint8_t *at = values + (int)y * stride + (int)x * step;
  const float right = x - (int)x, down = y - (int)y;
  const float above = at[0] + (at[step] - at[0]) * right;
  const float below = at[stride] + (at[stride + step] - at[stride]) * right;
  return above + (below - above) * down;
}

/** Moves what lies around a place, and makes it larger by a share: in the middle most, at the edge not at all. */
static void pull(const struct plane *p, float x, float y, float radius, float right, float down, float larger) {
  const int left = within(0, p->width, x - radius), top = within(0, p->height, y - radius);
  const int columns = (int)within(0, p->width, x + radius) - left, rows = (int)within(0, p->height, y + radius) - top;
  uint8_t *was = columns > 1 && rows > 1 ? malloc(columns * rows) : NULL;
  if (!was) return;
  uint8_t *values = p->values + top * p->stride + left * p->step;
  for (int j = 0; j < rows; j++)
    for (int i = 0; i < columns; i++) was[j * columns + i] = values[j * p->stride + i * p->step];
  for (int j = 0; j < rows; j++)
    for (int i = 0; i < columns; i++) {
      const float across = left + i - x, below = top + j - y;
      const float near = within(0, 1, 1 - (across * across + below * below) / (radius * radius));
      if (near == 0) continue;
      const float from_x = within(0, columns - 1.01f, i - near * near * (right + larger * across));
      const float from_y = within(0, rows - 1.01f, j - near * near * (down + larger * below));
      values[j * p->stride + i * p->step] = between(was, columns, 1, from_x, from_y) + 0.5f;
    }
  free(was);
}

static void reshape(const struct plane *p, const struct face *face, const struct look *look) {
  for (int side = -1; side <= 1; side += 2) {
    const float right = side * face->right, down = side * face->down;
    const float cheek_x = face->x + right - face->down, cheek_y = face->y + down + face->right;
    const float inward = -0.35f * look->face_thin, larger = 0.4f * look->eye_enlarge;
    if (inward) pull(p, cheek_x, cheek_y, 0.95f * face->apart, inward * right, inward * down, 0);
    if (larger) pull(p, face->x + right / 2, face->y + down / 2, 0.5f * face->apart, 0, 0, larger);
  }
}

/** `weights` make a value of the plane of red, green, blue and opacity. */
static void wear(const struct plane *p, const struct face *face, const struct sticker *sticker, const float *weights) {
  const float scale = sticker->size / 6.0f / (face->apart * face->apart), middle = sticker->size / 2.0f;
  const float right = face->right * scale, down = face->down * scale;
  const float reach = 3 * (fabsf(face->right) + fabsf(face->down));
  const int left = within(0, p->width, face->x - reach), end = within(0, p->width, face->x + reach);
  const int top = within(0, p->height, face->y - reach), bottom = within(0, p->height, face->y + reach);
  for (int j = top; j < bottom; j++)
    for (int i = left; i < end; i++) {
      const float x = middle + (i - face->x) * right + (j - face->y) * down;
      const float y = middle + (j - face->y) * right - (i - face->x) * down;
      if (x < 0 || y < 0 || x >= sticker->size - 1 || y >= sticker->size - 1) continue;
      const float opacity = between(sticker->pixels + 3, 4 * sticker->size, 4, x, y);
      if (opacity == 0) continue;
      float own = weights[3] * opacity;
      for (int part = 0; part < 3; part++)
        own += weights[part] * between(sticker->pixels + part, 4 * sticker->size, 4, x, y);
      uint8_t *value = p->values + j * p->stride + i * p->step;
      *value = within(0, 255, own + *value * (1 - opacity / 255) + 0.5f);
    }
}

void paint_face(const struct picture *p, const struct look *look, const struct eyes *eyes,
                const struct sticker *sticker) {
  static const float WEIGHTS[3][4] = {{0.257f, 0.504f, 0.098f, 0.063f},
                                      {-0.148f, -0.291f, 0.439f, 0.502f},
                                      {0.439f, -0.368f, -0.071f, 0.502f}};
  const struct plane planes[] = {{p->y, p->width, p->height, p->y_stride, 1},
                                 {p->u, p->width / 2, p->height / 2, p->uv_stride, p->uv_step},
                                 {p->v, p->width / 2, p->height / 2, p->uv_stride, p->uv_step}};
  float left_x, left_y, right_x, right_y;
  find(p, eyes->left_x, eyes->left_y, &left_x, &left_y);
  find(p, eyes->right_x, eyes->right_y, &right_x, &right_y);
  for (int i = 0; i < 3; i++) {
    const float scale = i ? 0.5f : 1, right = scale * (right_x - left_x), down = scale * (right_y - left_y);
    const float x = scale * (left_x + right_x) / 2, y = scale * (left_y + right_y) / 2;
    const struct face face = {x, y, right, down, hypotf(right, down)};
    if (face.apart < 1) return;
    reshape(&planes[i], &face, look);
    if (sticker) wear(&planes[i], &face, sticker, WEIGHTS[i]);
  }
}
