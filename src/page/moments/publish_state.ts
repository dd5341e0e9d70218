import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { nav, type Route } from '#/base/navigation';
import { showConfirmToast } from '#/components/dialog/confirm_toast';
import { showNormalLocationGuideDialog } from '#/components/dialog/location_guide';
import { Act } from '#/control/act';
import { LocationUtil } from '#/control/location_util';
import { withPhone } from '#/control/login/not_bind_wechat_controller';
import { MomentPhoto, publishMoment } from '#/control/moments/publish_moment';
import { Writing } from '#/control/moments/writing';
import { permissionUtil } from '#/control/permission_util';
import { Dadavav } from '#/model/dadavav';
import { RecommendedListModel, type TopicInfo } from '#/model/topic';
import { hostPlatform } from '#/platform/host';
import { pickFromGallery } from '#/platform/media/pictures';
import { showToastWidget } from '#/utils/toast/toast_util';

export const MOST_PHOTOS = 9;

export interface PublishPageProps {
  /** A topic to begin with, as a record or by name and code. */
  topicInfo?: TopicInfo;
  topicName: string;
  topicCode: string;
  /** The route of the page that led here. */
  opener: string;
}

/** A moment that is being written. */
export class PublishState extends Writing {
  photos: readonly MomentPhoto[] = [];
  topics: readonly RecommendedListModel[];
  /** Where it is posted, "浙江·杭州" for instance. */
  location = '';
  readonly publishing = this.own(new Act(() => this.#publish()));

  constructor(
    readonly props: PublishPageProps,
    readonly page: Route,
  ) {
    super('moment');
    const { topicInfo, topicCode: code, topicName: name } = props;
    this.topics = [
      ...(topicInfo ? [topicOf(topicInfo.code ?? '', topicInfo.name ?? '', topicInfo.id)] : []),
      ...(name ? [topicOf(code, name)] : []),
    ];
  }

  get isReady() {
    return !!this.text || this.photos.length > 0;
  }

  override async onInit() {
    maidianApi.upload('dynamicv2_fabudongtai', 'click');
    this.after(100, () => this.input.current?.focus());
    const mayTell = this.props.opener === '/dynamics/edit' || (await LocationUtil.getUserLocationPermission());
    if (mayTell) this.setLocation(Dadavav.instance.currentLogonUser?.location ?? '');
  }

  readonly changeKeys = () => {
    if (!this.hasEmojis) maidianApi.upload('dynamicv2_fabuaddbiaoqing', 'click');
    this.toggleEmojis();
  };

  readonly setLocation = (location: string) => {
    this.location = location;
    this.update();
  };

  readonly locate = async () => {
    if (!(await LocationUtil.getUserLocationPermission())) return showNormalLocationGuideDialog();
    const place = await this.whileOpen(LocationUtil.getLocation());
    if (place?.city) this.setLocation(place.city);
    else if (!this.closed) showToastWidget('获取位置失败，请重新获取');
  };

  readonly addPhotos = async () => {
    maidianApi.upload('dynamicv2_fabuaddimage', 'click');
    this.rest();
    const left = MOST_PHOTOS - this.photos.length;
    if (!left) return showToastWidget(`最多只能添加${MOST_PHOTOS}张照片`);
    try {
      const why = '打开相册需要访问存储权限，请授权开启';
      if (hostPlatform() === 'android' && !(await permissionUtil.checkStoragePermission(why))) return;
      const photos = (await pickFromGallery({ limit: left })).map((picture) => new MomentPhoto(picture));
      this.photos = [...this.photos, ...photos].slice(0, MOST_PHOTOS);
      this.update();
    } catch (error) {
      Logger.info(`load assets failed: ${error}`);
    }
  };

  readonly removePhoto = (photo: MomentPhoto) => {
    this.photos = this.photos.filter((one) => one !== photo);
    this.update();
  };

  readonly addTopics = async () => {
    maidianApi.upload('dynamicv2_fabuaddtopic', 'click');
    this.rest();
    const chosen = await nav.push<readonly RecommendedListModel[]>('/add_topic_page', {
      selectedTopicList: this.topics,
    });
    if (chosen?.length) this.topics = chosen;
    this.update();
  };

  readonly removeTopic = (topic: RecommendedListModel) => {
    this.topics = this.topics.filter((one) => one !== topic);
    this.update();
  };

  /** Asks first where something would be lost. */
  readonly leave = async () => {
    if (this.isReady || this.topics.length) {
      const answer = await showConfirmToast({
        title: '确定要放弃编辑吗',
        cancelText: '放弃',
        confirmText: '继续编辑',
      });
      if (answer !== false) return;
      maidianApi.upload('dynamicv2_fabuclose', 'click');
      this.done(this.text);
    }
    this.#close();
  };

  readonly publish = () => {
    if (this.publishing.isUnderWay()) return;
    this.rest();
    maidianApi.upload('dynamicv2_fabuanniu', 'click');
    withPhone('feed', () => this.publishing.run());
  };

  /** Sends what stood there at the tap. */
  async #publish() {
    const { location, photos, text, topics } = this;
    const answer = await publishMoment({ location, photos, text, topics }, () => this.closed);
    if (!answer) return;
    const topic = this.props.topicInfo?.name ?? '';
    maidianApi.upload('feed_callback_publish', 'visit', { feed_id: String(answer.feed_id ?? ''), topic });
    const { task_status: taskValue } = answer;
    this.done(text);
    this.#close(taskValue === undefined ? {} : { taskValue });
  }

  /** Also where something lies over the page. */
  #close(result?: object) {
    if (!this.page.close(result)) nav.remove(this.page);
  }
}

const topicOf = (code: string, name: string, id = 0) =>
  Object.assign(RecommendedListModel.fromJson({ code, name }), { id });
