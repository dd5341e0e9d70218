// Draws the pictures of gift films on a canvas that the page has handed over. Done in the page, each picture would hold
// it up for a frame where no graphics card helps.
let gl;

function begin(canvas, shaders) {
  gl = canvas.getContext('webgl', { premultipliedAlpha: true });
  const program = gl?.createProgram();
  if (!program) throw new Error('There is no WebGL');
  [gl.VERTEX_SHADER, gl.FRAGMENT_SHADER].forEach((type, i) => {
    const shader = gl.createShader(type);
    gl.shaderSource(shader, shaders[i]);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  });
  gl.linkProgram(program);
  gl.useProgram(program);
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW);
  gl.enableVertexAttribArray(0);
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
}

function draw(picture) {
  const { canvas } = gl;
  const [width, height] = [picture.displayWidth / 2, picture.displayHeight];
  if (canvas.width !== width || canvas.height !== height) {
    Object.assign(canvas, { width, height });
    gl.viewport(0, 0, width, height);
  }
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGB, gl.RGB, gl.UNSIGNED_BYTE, picture);
  gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
  picture.close();
}

onmessage = ({ data: { canvas, shaders, picture } }) => {
  if (canvas) begin(canvas, shaders);
  if (!picture) return;
  draw(picture);
  postMessage('drawn');
};
