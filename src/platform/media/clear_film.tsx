/*
 * Shows a film through a web page that is built around the film's own bytes. The file is first
 * read as base64, and nothing is rendered until the page exists. From then on control goes in a
 * circle: `playing` is handed to the page as a call of its turn(), the video there starts or
 * stops, and its events come back as messages that drive the sound and the callbacks. The page
 * copies frames to a canvas half as wide as the video, 720 for a film of 1440, where the shaders
 * join colour and opacity.
 */
import { useAudioPlayer } from 'expo-audio';
import { File } from 'expo-file-system';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';
import { isMuted } from '#/platform/device/muted';
import { MIXING, PLACING } from './mixing';

export interface ClearFilmProps {
  /** The path of the film: its colours are on the left, their opacity on the right. It can't change: use a key. */
  src: string;
  /**
   * False pauses picture and sound, and true goes on from the same place.
   */
  playing: boolean;
  onEnd: () => void;
  /**
   * Covers a file that can't be read, a page that fails to load or loses its process, and a video
   * that can't play.
   */
  onFail: () => void;
}

/**
 * Plays a film with transparency once, in a web view, which can combine its two halves. The app plays the sound, since a web
 * view's sound would silence the room on iPhones.
 */
export function ClearFilm({ src, playing, onEnd, onFail }: ClearFilmProps) {
  const view = useRef<WebView>(null);
  const sound = useAudioPlayer(src, { keepAudioSessionActive: true });
  const [page, setPage] = useState<string>();
  // The effect below runs again only for another `src`. Through this ref it reaches the newest
  // onFail without reading the file again.
  const latest = useRef(onFail);
  latest.current = onFail;
  useEffect(() => {
    new File(src).base64().then(
      (film) => setPage(pageOf(film)),
      () => latest.current(),
    );
  }, [src]);

  // The closing `true` gives the script a plain result: turn() may return a promise, which can't
  // be passed back from the page.
  const turn = () => view.current?.injectJavaScript(`turn(${playing});true;`);
  // Does nothing while there is no web view yet. The call in onLoadEnd makes up for that, once the
  // page has defined its turn().
  useEffect(turn, [playing]);
  if (!page) return null;

  // The keys are the very words the page posts, so both sides must change together. Sound starts
  // with the video's own play event, not with `playing`, and so doesn't run ahead of a film that
  // is still loading. Muting is looked up at that moment only.
  const hear = { play: () => void (isMuted() || sound.play()), pause: () => sound.pause(), end: onEnd, fail: onFail };
  return (
    <View style={s.film}>
      <WebView
        ref={view}
        source={{ html: page }}
        originWhitelist={['about:*']}
        allowsInlineMediaPlayback
        mediaPlaybackRequiresUserAction={false}
        scrollEnabled={false}
        onLoadEnd={turn}
        onError={onFail}
        onRenderProcessGone={onFail}
        onContentProcessDidTerminate={onFail}
        onMessage={({ nativeEvent }) => hear[nativeEvent.data as keyof typeof hear]()}
        style={s.clear}
      />
    </View>
  );
}

/** The page contains the film itself: WebGL refuses pictures of a film from another origin. */
const pageOf = (film: string) => `<!doctype html>
<meta name="viewport" content="width=device-width,initial-scale=1">
<style>
  body { margin: 0; overflow: hidden; background: transparent }
  canvas { position: fixed; width: 100%; height: 100%; object-fit: cover }
  video { position: fixed; width: 1px; height: 1px; opacity: 0 }
</style>
<canvas></canvas>
<video playsinline muted src="data:video/mp4;base64,${film}"></video>
<script>
  const tell = (what) => () => ReactNativeWebView.postMessage(what);
  const canvas = document.querySelector('canvas');
  const film = document.querySelector('video');
  const gl = canvas.getContext('webgl', { premultipliedAlpha: true });
  const program = gl.createProgram();
  for (const [type, source] of [[gl.VERTEX_SHADER, \`${PLACING}\`], [gl.FRAGMENT_SHADER, \`${MIXING}\`]]) {
    const shader = gl.createShader(type);
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  gl.useProgram(program);
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW);
  gl.enableVertexAttribArray(0);
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  const draw = () => {
    if (film.paused) return;
    if (film.videoWidth) {
      if (canvas.width !== film.videoWidth / 2) {
        canvas.width = film.videoWidth / 2;
        canvas.height = film.videoHeight;
        gl.viewport(0, 0, canvas.width, canvas.height);
      }
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGB, gl.RGB, gl.UNSIGNED_BYTE, film);
      gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
    }
    requestAnimationFrame(draw);
  };
  film.onplay = () => {
    tell('play')();
    draw();
  };
  film.onpause = tell('pause');
  film.onended = tell('end');
  film.onerror = tell('fail');
  const failed = ({ name }) => name !== 'AbortError' && tell('fail')(); // it was covered while it began, and goes on later
  const turn = (on) => on ? film.play().catch(failed) : film.pause();
</script>`;

/**
 * Touches go through the film to what lies beneath it. The web view needs its own transparent
 * background besides the one in the page, or it would cover what is behind the film.
 */
const s = StyleSheet.create({
  film: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  clear: { backgroundColor: 'transparent' },
});
