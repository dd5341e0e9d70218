import { maidianApi } from '#/api/maidian';
import { here, nav, type Route } from '#/base/navigation';
import { givesUp } from '#/components/dialog/confirm_dialog';
import { offerNotifications } from '#/components/dialog/notification_guide';
import { Writing } from '#/components/emoji/writing';
import { PhotoChoice } from '#/components/photo_choice';
import { Act } from '#/control/act';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { publishMoment } from '#/features/moments/publish_moment';
import { showNormalLocationGuideDialog } from '#/features/whom_to_meet/location_guide';
import { LocationUtil } from '#/features/whom_to_meet/location_util';
import { Dadavav } from '#/model/dadavav';
import { RecommendedListModel, type TopicInfo } from '#/model/topic';
import { askedBy } from '#/utils/dialog_util';
import { setDraft } from '#/utils/prefs/chat';
import { showToastWidget } from '#/utils/toast/toast_util';
import { MOST_TOPICS } from './add_topic_state';

export interface PublishPageProps {
  /** The topic chosen at the start: as a record, or by name and code. */
  topicInfo?: TopicInfo;
  topicName: string;
  topicCode: string;
  /** Pages of a topic or place give "/dynamics/edit". The user's location is then filled in without a permission. */
  opener: string;
}

/** A moment that is being written. */
export class PublishState extends Writing {
  readonly choice = this.own(new PhotoChoice());
  topics: readonly RecommendedListModel[];
  /** "浙江·杭州", for instance. */
  location = '';
  readonly publishing = this.own(new Act(() => this.#post()));
  /** Finding the place can take half a minute. */
  readonly locating = this.own(new Act(() => this.#locate()));

  constructor(
    readonly props: PublishPageProps,
    readonly page: Route,
  ) {
    super('moment');
    const { topicInfo, topicCode: code, topicName: name } = props;
    this.topics = [
      ...(topicInfo ? [topicOf(topicInfo.code ?? '', topicInfo.name, topicInfo.id)] : []),
      ...(name ? [topicOf(code, name)] : []),
    ];
  }

  get isReady() {
    return !!this.text || this.choice.photos.length > 0;
  }

  override async onInit() {
    maidianApi.upload('dynamicv2_fabudongtai', 'click');
    this.listen('dynamic_topic_selected', ({ code = '', name = '', id }) => {
      const topic = topicOf(code, name, id);
      if (this.topics.length < MOST_TOPICS && !this.topics.some((one) => one.isSame(topic)))
        this.topics = [...this.topics, topic];
      this.update();
    });
    this.after(100, () => this.input.current?.focus());
    const showsPlace = this.props.opener === '/dynamics/edit' || (await LocationUtil.getUserLocationPermission());
    if (showsPlace) this.setLocation(Dadavav.instance.currentLogonUser?.location ?? '');
  }

  readonly switchKeyboard = () => {
    if (this.panel !== 'emoji') maidianApi.upload('dynamicv2_fabuaddbiaoqing', 'click');
    this.toggleEmoji();
  };

  readonly setLocation = (location: string) => {
    this.location = location;
    this.update();
  };

  async #locate() {
    if (!(await LocationUtil.getUserLocationPermission())) return showNormalLocationGuideDialog();
    const place = await this.whileOpen(LocationUtil.getLocation());
    if (place?.city) this.setLocation(place.city);
    else if (!this.closed) showToastWidget('获取位置失败，请重新获取');
  }

  readonly addPhotos = async () => {
    maidianApi.upload('dynamicv2_fabuaddimage', 'click');
    this.hiddenOther();
    await this.choice.add();
  };

  readonly addTopics = async () => {
    maidianApi.upload('dynamicv2_fabuaddtopic', 'click');
    this.hiddenOther();
    const chosen = await nav.push('/add_topic_page', { selectedTopicList: this.topics });
    if (Array.isArray(chosen) && chosen.length) this.topics = chosen;
    this.update();
  };

  readonly removeTopic = (topic: RecommendedListModel) => {
    this.topics = this.topics.filter((one) => one !== topic);
    this.update();
  };

  /** Asks first if something was written or chosen. */
  readonly leave = async () => {
    if (this.isReady || this.topics.length) {
      if (!(await askedBy(this, givesUp))) return;
      maidianApi.upload('dynamicv2_fabuclose', 'click');
      setDraft(this.draft, '');
    }
    nav.remove(this.page);
  };

  readonly publish = () => {
    if (this.publishing.isUnderWay()) return;
    this.hiddenOther();
    maidianApi.upload('dynamicv2_fabuanniu', 'click');
    withPhone('feed', () => void this.publishing.run());
  };

  /** Closes the page once the moment is published. */
  async #post() {
    const isHere = here();
    const { choice, location, text, topics } = this;
    const answer = await publishMoment({ location, photos: choice.photos, text, topics }, () => this.closed);
    if (answer?.errorCode !== 0) return answer;
    const { feed_id: id, task_status: taskValue } = answer.data ?? {};
    const topic = this.props.topicInfo?.name ?? '';
    maidianApi.upload('feed_callback_publish', 'visit', { feed_id: String(id ?? ''), topic });
    setDraft(this.draft, '');
    const isSeen = isHere();
    nav.remove(this.page, taskValue === undefined ? {} : { taskValue });
    if (isSeen) void offerNotifications('moments');
    return answer;
  }
}

const topicOf = (code: string, name: string, id = 0) =>
  Object.assign(RecommendedListModel.fromJson({ code, name }), { id });
