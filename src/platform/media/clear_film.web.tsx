import { type CSSProperties, useEffect, useRef, useState } from 'react';
import type { ClearFilmProps } from './clear_film';
import { MIXING, PLACING } from './mixing';

/** Plays a film with transparency once, over what its parent shows. */
export function ClearFilm({ src, playing, onEnd, onFail }: ClearFilmProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  /** Not on the page: browsers tell no pictures of a film that is there and can't be seen. */
  const [film] = useState(() => Object.assign(document.createElement('video'), { src, playsInline: true }));
  film.onended = onEnd;
  film.onerror = onFail;

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change counts
  useEffect(() => {
    const mix = canvas.current && mixer(canvas.current);
    if (!playing) return;
    if (!mix) return onFail();
    let next = 0;
    const draw = () => {
      mix(film);
      next = film.requestVideoFrameCallback(draw);
    };
    next = film.requestVideoFrameCallback(draw);
    film.play().catch(() => {
      film.muted = true; // sounds are refused where nobody has touched the page yet
      film.play().catch(() => {});
    });
    return () => {
      film.cancelVideoFrameCallback(next);
      film.pause();
    };
  }, [playing]);

  return <canvas ref={canvas} style={FILL} />;
}

const FILL: CSSProperties = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  objectFit: 'cover',
  pointerEvents: 'none',
};

/** Draws what a film shows now. Nothing where the browser has no means for it. */
function mixer(canvas: HTMLCanvasElement): ((film: HTMLVideoElement) => void) | undefined {
  const gl = canvas.getContext('webgl', { premultipliedAlpha: true });
  const program = gl?.createProgram();
  if (!gl || !program) return;
  for (const [type, source] of [
    [gl.VERTEX_SHADER, PLACING],
    [gl.FRAGMENT_SHADER, MIXING],
  ] as const) {
    const shader = gl.createShader(type);
    if (!shader) return;
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  // biome-ignore lint/correctness/useHookAtTopLevel: it is the drawing program that is used
  gl.useProgram(program);
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW);
  gl.enableVertexAttribArray(0);
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  return (film) => {
    const [width, height] = [film.videoWidth / 2, film.videoHeight];
    if (canvas.width !== width || canvas.height !== height) {
      Object.assign(canvas, { width, height });
      gl.viewport(0, 0, width, height);
    }
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGB, gl.RGB, gl.UNSIGNED_BYTE, film);
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
  };
}
