import { memo, useEffect, useMemo, useRef, useState } from 'react';
import { Animated, Easing, Image, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { ClipPath, Defs, Ellipse, G, Path, Rect, Image as SvgImage } from 'react-native-svg';
import { Obs, useObs } from '#/base/observable';
import { useShown } from '#/base/shown';
import { type Draw, type Fit, layersOf, placed } from '#/base/svga/layers';
import type { Replacement } from '#/base/svga/load';
import { looksOf, motionOf } from '#/base/svga/motion';
import type { Frame, Matrix, Shape, Sprite } from '#/base/svga/movie';
import { fetchPicture } from '#/base/svga/pictures';
import type { Scene } from '#/base/svga/player';

export interface StageProps {
  scene: Scene;
  fit: Fit;
  replace: Record<string, Replacement>;
}

/** Hands a movie's whole motion to the native side at its start: no frame of it passes through JavaScript. */
export function Stage({ scene, fit, replace }: StageProps) {
  const { movie, once, startedAt } = scene;
  const [box, setBox] = useState({ width: 0, height: 0 });
  const clock = useMemo(() => new Animated.Value(0), []);
  const frame = useMemo(() => new Obs(0), []);
  const shown = useShown();
  const pictures = usePictures(movie.pictures as ReadonlyMap<string, string>, replace);
  const layers = layersOf(movie, replace);
  const drawn = layers.some((layer) => layer.draw);

  useEffect(() => {
    if (startedAt === undefined || !shown) return;
    const passed = ((performance.now() - startedAt) * movie.fps) / 1000;
    const now = once ? Math.min(passed, movie.frames) : passed % movie.frames;
    clock.setValue(now);
    const runFrom = (at: number) =>
      Animated.timing(clock, {
        toValue: movie.frames,
        duration: ((movie.frames - at) / movie.fps) * 1000,
        easing: Easing.linear,
        useNativeDriver: true,
        isInteraction: false,
      });
    let playing: Animated.CompositeAnimation = runFrom(now);
    playing.start(({ finished }) => {
      if (once || !finished) return;
      clock.setValue(0);
      playing = Animated.loop(runFrom(0));
      playing.start();
    });
    return () => playing.stop();
  }, [clock, movie, once, shown, startedAt]);

  useEffect(() => {
    if (!drawn) return;
    const listener = clock.addListener(({ value }) => {
      frame.value = Math.min(Math.floor(value), movie.frames - 1);
    });
    return () => clock.removeListener(listener);
  }, [clock, drawn, frame, movie]);

  const place = placed(movie, fit, box.width, box.height);
  const size: ViewStyle = {
    width: movie.width,
    height: movie.height,
    transform: [{ translateX: place.left }, { translateY: place.top }, { scaleX: place.x }, { scaleY: place.y }],
  };
  return (
    <View style={StyleSheet.absoluteFill} onLayout={({ nativeEvent }) => setBox(nativeEvent.layout)}>
      <View style={[s.corner, size]}>
        {layers.flatMap((layer, i) =>
          layer.sprites.map((sprite, k) => (
            <Actor
              // biome-ignore lint/suspicious/noArrayIndexKey: sprites never change their order
              key={`${i}.${k}`}
              sprite={sprite}
              frames={movie.frames}
              picture={pictures.get(sprite.image)}
              clock={clock}
              frame={frame}
              draw={layer.draw}
            />
          )),
        )}
      </View>
    </View>
  );
}

interface ActorProps {
  sprite: Sprite;
  frames: number;
  picture: string | undefined;
  clock: Animated.Value;
  frame: Obs<number>;
  draw: Draw | undefined;
}

const Actor = memo(({ sprite, frames, picture, clock, frame, draw }: ActorProps) => {
  const { lean, ...motion } = useMemo(() => motionOf(sprite, frames, clock), [sprite, frames, clock]);
  const looks = useMemo(() => looksOf(sprite, frames, clock), [sprite, frames, clock]);
  const shown = draw ? (
    <Slot frame={frame} draw={draw} />
  ) : (
    looks.map(({ look, opacity }, i) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: looks never change their order
      <Animated.View key={i} style={[s.corner, { opacity }]}>
        <Look look={look} picture={picture} id={`${sprite.image}${i}`} />
      </Animated.View>
    ))
  );
  return (
    <Animated.View style={[s.corner, motion]}>
      {lean ? <Animated.View style={[s.corner, { transform: [{ rotate: lean }] }]}>{shown}</Animated.View> : shown}
    </Animated.View>
  );
});

function Slot({ frame, draw }: { frame: Obs<number>; draw: Draw }) {
  return draw(useObs(frame));
}

/** A picture is an image view; clips and drawn shapes need vector graphics. */
function Look({ look, picture, id }: { look: Frame; picture: string | undefined; id: string }) {
  const { width, height, clip, shapes } = look;
  if (!clip && !shapes.length)
    return picture ? (
      <Image source={{ uri: picture }} style={{ width, height }} resizeMode="stretch" fadeDuration={0} />
    ) : null;
  return (
    <Svg width={width || 1} height={height || 1} style={s.open}>
      {clip && (
        <Defs>
          <ClipPath id={id}>
            <Path d={clip} />
          </ClipPath>
        </Defs>
      )}
      <G clipPath={clip && `url(#${id})`}>
        {picture && <SvgImage href={picture} width={width} height={height} preserveAspectRatio="none" />}
        {shapes.map((shape, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: shapes never change their order
          <Drawn key={i} shape={shape} />
        ))}
      </G>
    </Svg>
  );
}

function Drawn({ shape }: { shape: Shape }) {
  const style = {
    fill: shape.fill ?? 'none',
    stroke: shape.stroke,
    strokeWidth: shape.strokeWidth,
    strokeLinecap: shape.cap,
    strokeLinejoin: shape.join,
    strokeDasharray: shape.dash.length ? [...shape.dash] : undefined,
    transform: css(shape.matrix),
  };
  if (shape.rect) {
    const [x, y, width, height, rx] = shape.rect;
    return <Rect {...style} x={x} y={y} width={width} height={height} rx={rx} />;
  }
  if (shape.ellipse) {
    const [cx, cy, rx, ry] = shape.ellipse;
    return <Ellipse {...style} cx={cx} cy={cy} rx={rx} ry={ry} />;
  }
  return shape.path ? <Path {...style} d={shape.path} /> : null;
}

const css = (matrix: Matrix) => `matrix(${matrix.join(' ')})`;

/** The movie's pictures, with those that the app puts in their places as soon as they are there. */
function usePictures(own: ReadonlyMap<string, string>, replace: Record<string, Replacement>) {
  const [pictures, setPictures] = useState(own);
  const latest = useRef(replace);
  latest.current = replace;
  const wanted = Object.entries(replace).flatMap(([key, value]) => (typeof value === 'string' ? [key, value] : []));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the addresses count, not the object that holds them
  useEffect(() => {
    setPictures(own);
    for (const [key, value] of Object.entries(latest.current))
      if (typeof value === 'string')
        void fetchPicture(value).then((picture) => setPictures((now) => new Map(now).set(key, picture as string)));
  }, [own, wanted.join()]);
  return pictures;
}

const s = StyleSheet.create({
  corner: { position: 'absolute', left: 0, top: 0, transformOrigin: 'top left' },
  open: { overflow: 'visible' },
});
