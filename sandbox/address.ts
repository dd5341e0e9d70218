/**
 * The sample world names its own pictures by path ("/sandbox/portrait/100001.png"). On their way out they get the
 * address by which the receiver knows this server: a phone's differs from the browser's.
 */
export const addressed = (json: string, host = 'localhost') =>
  json.replace(/(?<=[",=])\/sandbox\//g, `http://${host}/sandbox/`);
