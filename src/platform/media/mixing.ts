/** Shaders for films with transparency, which have their colours on the left and their opacity on the right. */
export const PLACING = `
attribute vec2 corner;
varying vec2 at;
void main() {
  at = vec2(corner.x * .5 + .5, .5 - corner.y * .5);
  gl_Position = vec4(corner, 0, 1);
}`;

export const MIXING = `
precision mediump float;
varying vec2 at;
uniform sampler2D film;
void main() {
  float there = texture2D(film, vec2(at.x * .5 + .5, at.y)).r;
  gl_FragColor = vec4(min(texture2D(film, vec2(at.x * .5, at.y)).rgb, vec3(there)), there);
}`;
