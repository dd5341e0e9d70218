import { bytes, error } from '../engine.mjs';
import { provideExpo } from '../native.mjs';

/** The `fetch` of phones: expo/android/src/main/java/expo/modules/fetch, expo/ios/Fetch. */
class NativeRequest {
  begin(response) {
    Object.assign(this, { response, ending: new AbortController() });
  }
  async start(address, { method, headers }, body) {
    const { signal } = this.ending;
    const init = { method, headers, body: body ? Buffer.from(body) : undefined, signal };
    const answer = await fetch(address, init).catch(({ message }) => {
      throw error(`fetch failed: ${message}`);
    });
    this.response.answer = answer;
    this.response.content = Buffer.from(await answer.arrayBuffer());
  }
  cancel() {
    this.ending.abort();
  }
}

class NativeResponse {
  async text() {
    return this.content.toString('utf8');
  }
  async arrayBuffer() {
    return bytes(this.content).buffer;
  }
  async startStreaming() {
    return bytes(this.content);
  }
  get status() {
    return this.answer.status;
  }
  get statusText() {
    return this.answer.statusText;
  }
  get url() {
    return this.answer.url;
  }
  get redirected() {
    return this.answer.redirected;
  }
  get _rawHeaders() {
    return [...this.answer.headers];
  }
}
provideExpo('ExpoFetchModule', { classes: { NativeRequest, NativeResponse } });

const state = { type: 'WIFI', isConnected: true, isInternetReachable: true };
const network = provideExpo('ExpoNetwork', { getNetworkStateAsync: async () => state });

/** Takes the network away, or brings it back. */
export function connect(isConnected) {
  Object.assign(state, { isConnected, isInternetReachable: isConnected, type: isConnected ? 'WIFI' : 'NONE' });
  network.emit('onNetworkStateChanged', { ...state });
}
