#include "beauty.h"
#include <math.h>
#include <stdlib.h>

// As src/platform/stream/beauty_painter.ts does in browsers, but in the values that phones' cameras give.

/** The edges of a cell, in pixels: it is as large as a pore or a blemish. */
#define CELL 4
/** Cells that are lighter or darker by more than this lie beyond an edge. */
#define EDGE 24
/** What isn't skin is lit by an eighth of that, so that no face looks cut out. */
#define ELSEWHERE 0.125f

/** The cells around one that count for it: how far to the right and down. */
static const int AROUND[][2] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}, {2, 0},   {0, 2},   {-2, 0}, {0, -2},
                                {3, 1}, {1, 3},  {-3, 1},  {-1, 3}, {-3, -1}, {-1, -3}, {3, -1}, {1, -3}};
#define COUNT 16
#define FARTHEST 3

/** Where a picture shows skin, and how light that is without its pores: on few cells, as each picture needs it anew. */
struct map {
  int columns, rows;
  /** How light a cell is. */
  float *own;
  /** How much a cell looks like skin, from 0 to 1. */
  float *skin;
  /** How light the skin around a cell is, on its side of any edge. */
  float *light;
  /** How much of what lies around a cell is on its side of any edge, from 0 to 1. */
  float *calm;
};

/** How far a value has come from one to the other, from 0 to 1. */
static float ramp(float from, float to, float value) { return within(0, 1, (value - from) / (to - from)); }

/** Skin of whatever tone has some more red than its light, and less blue. */
static float skin_of(float light, float blue, float red) {
  return ramp(2, 9, red) * ramp(40, 30, red) * ramp(-54, -41, blue) * ramp(3.5f, -3.5f, blue) * ramp(30, 50, light);
}

static void find_skin(const struct picture *p, struct map *map) {
  const float count = CELL * CELL / 4;
  for (int row = 0, cell = 0; row < map->rows; row++)
    for (int column = 0; column < map->columns; column++, cell++) {
      int y = 0, u = 0, v = 0;
      for (int j = row * CELL / 2; j < (row + 1) * CELL / 2; j++)
        for (int i = column * CELL / 2; i < (column + 1) * CELL / 2; i++) {
          const uint8_t *four = p->y + 2 * j * p->y_stride + 2 * i;
          y += four[0] + four[1] + four[p->y_stride] + four[p->y_stride + 1];
          u += p->u[j * p->uv_stride + i * p->uv_step];
          v += p->v[j * p->uv_stride + i * p->uv_step];
        }
      map->own[cell] = y / count / 4;
      map->skin[cell] = skin_of(map->own[cell], u / count - 128, v / count - 128);
    }
}

static void smooth(struct map *map) {
  const int end = map->columns * map->rows - FARTHEST * (map->columns + 1);
  const float *restrict own = map->own, *restrict skin = map->skin;
  float *restrict light = map->light, *restrict calm = map->calm;
  for (int cell = 0; cell < map->columns * map->rows; cell++) light[cell] = own[cell], calm[cell] = 0;
  for (int i = 0; i < COUNT; i++) {
    const int step = AROUND[i][0] + AROUND[i][1] * map->columns;
    for (int cell = FARTHEST * (map->columns + 1); cell < end; cell++) {
      const float near = own[cell + step];
      const float weight = skin[cell + step] * within(0, EDGE, EDGE - fabsf(near - own[cell]));
      light[cell] += near * weight;
      calm[cell] += weight;
    }
  }
  for (int cell = 0; cell < map->columns * map->rows; cell++) {
    light[cell] /= 1 + calm[cell];
    calm[cell] = skin[cell] > 0 ? ramp(0.4f, 0.8f, calm[cell] / (COUNT * EDGE)) : 0;
  }
}

/** What a grid says of each pixel at a height of the picture, and of some beside it. */
static void across(const struct map *map, const float *grid, int y, float *restrict into) {
  const float row = within(0, map->rows - 1, (float)y / CELL - 0.5f), share = row - (int)row;
  const float *above = grid + (int)row * map->columns, *below = row < map->rows - 1 ? above + map->columns : above;
  float left = above[0] + (below[0] - above[0]) * share;
  into -= CELL / 2;
  for (int column = 0; column <= map->columns + 1; column++) { // from the middle of the last cell to that of this one
    const int next = column < map->columns ? column : map->columns - 1;
    const float right = above[next] + (below[next] - above[next]) * share;
    for (int i = 0; i < CELL; i++) *into++ = left + (right - left) * (i + 0.5f) / CELL;
    left = right;
  }
}

/** Black and white stay as they are, what lies between takes colour. */
static float tone(float value) { return within(0, 1e9f, (value - 16) * (235 - value)) / 220; }

/** How much of the colour a place takes. */
static float lit(float skin) { return ELSEWHERE + (1 - ELSEWHERE) * skin; }

/** What differs little from the skin around it is a pore and goes. Eyes, hair and edges differ much and stay. */
static void paint_light(uint8_t *restrict y, const float *restrict skin, const float *restrict light,
                        const float *restrict calm, int width, float smoother, float lighter) {
  for (int x = 0; x < width; x++) {
    const float own = y[x], apart = light[x] - own, pore = within(0, 24, 36 - fabsf(apart)) / 24;
    y[x] = within(0, 255, own + smoother * calm[x] * pore * apart + lighter * lit(skin[x]) * tone(own) + 0.5f);
  }
}

static void paint(const struct picture *p, const struct look *look, const struct map *map, float *space) {
  const float red = 0.4f * look->white + 0.3f * look->redden + 0.3f * look->pink;
  const float green = 0.45f * look->white - 0.25f * look->redden - 0.15f * look->pink;
  const float blue = 0.5f * look->white - 0.15f * look->redden + 0.15f * look->pink;
  const float all = 0.299f * red + 0.587f * green + 0.114f * blue;
  float *skin = space + CELL, *light = skin + p->width + 3 * CELL, *calm = light + p->width + 3 * CELL;
  for (int row = 0; row < p->height / 2; row++) {
    across(map, map->skin, 2 * row + 1, skin);
    across(map, map->light, 2 * row + 1, light);
    across(map, map->calm, 2 * row + 1, calm);
    uint8_t *y = p->y + 2 * row * p->y_stride, *u = p->u + row * p->uv_stride, *v = p->v + row * p->uv_stride;
    for (int i = 0; i < p->width / 2; i++, u += p->uv_step, v += p->uv_step) {
      const float own = y[2 * i], more = all * tone(own), share = lit(skin[2 * i]);
      *u = within(0, 255, *u + share * (blue * tone(own + 1.732f * (*u - 128)) - more) / 1.732f + 0.5f);
      *v = within(0, 255, *v + share * (red * tone(own + 1.371f * (*v - 128)) - more) / 1.371f + 0.5f);
    }
    paint_light(y, skin, light, calm, p->width, look->smooth, all);
    paint_light(y + p->y_stride, skin, light, calm, p->width, look->smooth, all);
  }
}

void paint_skin(const struct picture *p, const struct look *look) {
  struct map map = {.columns = p->width / CELL, .rows = p->height / CELL};
  const int cells = map.columns * map.rows;
  float *space = cells ? malloc((4 * cells + 3 * (p->width + 3 * CELL)) * sizeof *space) : NULL;
  if (!space) return;
  map.own = space;
  map.skin = space + cells;
  map.light = space + 2 * cells;
  map.calm = space + 3 * cells;
  find_skin(p, &map);
  smooth(&map);
  paint(p, look, &map, space + 4 * cells);
  free(space);
}
