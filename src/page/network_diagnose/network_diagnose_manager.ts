/*
 * Runs the plugin's network diagnosis for the logged-on user and passes its lines on until
 * `release` ends the run.
 */
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import { NetworkDiagnose } from '#/plugins/network_diagnose/network_diagnose';

/**
 * Holds the end of the latest subscription. It starts as a no-op, so `release` can be called
 * before any run.
 */
let endLines = () => {};

export const NetworkDiagnoseManager = {
  /** Gives the report, and before it each line of progress to the listener. */
  async startAnalyze(listener: (line: string) => void): Promise<string> {
    const user = Dadavav.instance.currentLogonUser;
    if (!user) throw new Error('no user is logged in');
    // Subscribes before starting, so that the first lines find their listener.
    endLines = NetworkDiagnose.onReceivedResult(listener);
    return NetworkDiagnose.startAnalyze(String(user.id), diagnoseConfig());
  },

  async release() {
    // Ends the lines first, so none reaches the listener while the plugin is being released.
    endLines();
    await NetworkDiagnose.release();
  },
};

/** As the plugin wants it. */
function diagnoseConfig() {
  const { hosts, download, upload } = settings.diagnosis;
  // Both directions share these limits; `20 << 20` is 20 × 1,048,576 = 20,971,520.
  const transfer = (url: string) => ({ max_data_size: 20 << 20, max_duration: 20_000, max_speed: -1, url });
  return {
    cpu_freq: 1,
    http_download_list: [transfer(download)],
    http_upload_list: [transfer(upload)],
    iperf_list: ['client.diagnosis.iperf3.udp'],
    nic_speed_interval: 5000,
    ping_interval: 1000,
    ping_list: hosts,
    ping_times: 1,
    trace_route_list: hosts,
  };
}
