import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { clipboard } from '#/platform/device/clipboard';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';
import { NetworkDiagnoseManager } from './network_diagnose_manager';

/** One run, from the opening of the page to its report. */
export class NetworkDiagnoseState extends Controller {
  progress = '';
  report = '';
  isAnalyzing = true;

  override onInit() {
    void this.#analyze();
  }

  override onClose() {
    NetworkDiagnoseManager.release().catch((error) => Logger.info(`network diagnosis not released: ${error}`));
  }

  async #analyze() {
    try {
      this.report = await NetworkDiagnoseManager.startAnalyze((line) => this.#show(line));
    } catch (error) {
      Logger.info(`network diagnosis failed: ${error}`);
      if (!this.closed) showToastWidget('检测失败，请重试');
    }
    this.isAnalyzing = false;
    this.update();
  }

  /** An iPhone shows the last line only. */
  #show(line: string) {
    this.progress = hostPlatform() === 'ios' ? line : this.progress + line;
    this.update();
  }

  async copy() {
    if (this.isAnalyzing || !this.report) return;
    await clipboard.write(this.report);
    showToastWidget('复制成功');
  }
}
