/**
 * The sample world names its own pictures by path ("/sandbox/portrait/100001.png"). On their way out they get the
 * address by which the receiver knows this server: a phone's differs from the browser's.
 */
export const addressed = (json: string, host = 'localhost') =>
  json.replace(/(?<=[",=])\/sandbox\//g, `http://${host}/sandbox/`);

/** The reverse, for what apps send. */
export const withoutAddress = <T>(told: T, host = 'localhost'): T =>
  JSON.parse(JSON.stringify(told).replaceAll(`http://${host}/sandbox/`, '/sandbox/'));
