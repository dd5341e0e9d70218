import type { Statements } from '#/platform/storage/database';
import {
  FacialAnimationEntity,
  GiftBundleEntity,
  ImConversationPrefEntity,
  PendingSendVoiceMsgEntity,
  ShownConversationEntity,
  VoiceMsgEntity,
} from './entities';
import { rowsOf } from './rows';
import { UserEntity } from './user_entity';

/** What the app does with the tables of its database. */
export function daosOf(sql: Statements) {
  const users = rowsOf(sql, 'user', UserEntity, 'id');
  const prefs = rowsOf(sql, 'im_conversation_pref', ImConversationPrefEntity, 'user_id', 'target_id');
  const pending = rowsOf(sql, 'pending_send_voice_msg', PendingSendVoiceMsgEntity, 'id');
  const voices = rowsOf(sql, 'voice_msg', VoiceMsgEntity, 'msg_id');
  const bundles = rowsOf(sql, 'gift_bundle', GiftBundleEntity, 'id');
  const animations = rowsOf(sql, 'facial_animation', FacialAnimationEntity, 'id');
  const shown = rowsOf(sql, 'shown_conversation', ShownConversationEntity, 'user_id', 'target_id', 'con_type');

  return {
    userDao: {
      insertUser: users.insert,
      findUserById: users.find,
    },
    imConversationPrefDao: {
      insertImConversationPref: prefs.insert,
      findImConversationPrefByUserIdAndTargetId: prefs.find,
    },
    pendingSendVoiceMsgDao: {
      insertPendingToSendVoiceMsg: pending.insert,
      updatePendingToSendVoiceMsg: pending.update,
      deletePendingToSendVoiceMsg: pending.remove,
      findPendingSendVoiceMsgById: pending.find,
      /** In one conversation of one user. */
      findPendingSendVoiceMsgs: pending.allBy('user_id', 'con_type', 'target_id'),
    },
    voiceMsgDao: {
      insertVoiceMsg: voices.insert,
      updateVoiceMsg: voices.update,
      deleteVoiceMsg: voices.remove,
      findVoiceMsgById: voices.find,
    },
    giftBundleDao: {
      insertGiftBundle: bundles.insert,
      findGiftBundleById: bundles.find,
    },
    facialAnimationDao: {
      insertFacialAnimation: animations.insert,
      findFacialAnimationById: animations.find,
    },
    shownConversationDao: {
      insertShownConversation: shown.insert,
      deleteShownConversation: shown.remove,
      /** Of a user and a type. */
      findShownConversationsByParams: shown.allBy('user_id', 'con_type'),
      findShownConversationByParams: shown.find,
    },
  };
}
