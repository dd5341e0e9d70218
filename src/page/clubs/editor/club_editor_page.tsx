import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { FormScroll } from '#/base/views/form_scroll';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import { Group } from '#/model/group';
import type { Picture } from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { ClubEditorState, LONGEST_INTRO, LONGEST_NAME } from './club_editor_state';

interface EditorProps {
  /** "create" or "edit". */
  mode: string;
  /** Links give only the club's id, as `gid`. */
  club?: Group;
  gid: number;
  /** "LiveRoom" over a room, where the page is a sheet. */
  fromPage: string;
}

/** A club's picture, name and introduction. */
export default function BlindDateBarProfile({ mode, club, gid, fromPage }: EditorProps) {
  const route = useRoute();
  const editor = useModel(() => new ClubEditorState(route, mode, club ?? new Group({ gid })));
  const keyboard = useKeyboardHeight();
  const isNew = mode === 'create';
  return (
    <View style={[s.page, { paddingBottom: keyboard || screen.bottom }]}>
      <CommonHeaderWidget title={isNew ? '创建相亲吧' : '编辑相亲吧'} isInSheet={fromPage === 'LiveRoom'} />
      <FormScroll contentContainerStyle={s.content}>
        {editor.details === 'missing' ? (
          <NotLoaded isLarge what="相亲吧" retry={editor.load} style={s.missing} />
        ) : (
          <Fields editor={editor} />
        )}
      </FormScroll>
      <JhButton
        guard
        text={isNew ? '创建相亲吧' : '保存'}
        width={260}
        onPressed={editor.details === 'here' ? () => void editor.saving.run() : undefined}
        act={editor.saving}
        style={s.save}
      />
    </View>
  );
}

function Fields({ editor }: { editor: ClubEditorState }) {
  const isKnown = editor.details === 'here';
  return (
    <>
      <Portrait editor={editor} />
      <Field
        title="相亲吧名称"
        isInReview={editor.isNameInReview}
        length={isKnown && editor.name.length}
        limit={LONGEST_NAME}
      >
        {(color) => (
          <Input
            aria-label="相亲吧名称"
            placeholder="取一个响当当的吧名~"
            value={editor.name}
            onChangeText={editor.typeName}
            color={color}
            style={s.name}
          />
        )}
      </Field>
      <Field
        title="相亲吧简介"
        isInReview={editor.isIntroInReview}
        length={isKnown && editor.intro.length}
        limit={LONGEST_INTRO}
      >
        {(color) => (
          <Input
            aria-label="相亲吧简介"
            placeholder="写点什么吧"
            multiline
            value={editor.intro}
            onChangeText={editor.typeIntro}
            color={color}
            style={s.intro}
          />
        )}
      </Field>
      <View style={s.region}>
        <Txt size={16} weight={500} color={colors.ink}>
          所属地区
        </Txt>
        <View style={s.place}>
          <Icon name="map-pin-fill" size={15} color={colors.accentSoft} />
          <Txt size={14} color={colors.muted} lines={1}>
            {isKnown && (editor.club.location || '北京')}
          </Txt>
        </View>
      </View>
    </>
  );
}

function Portrait({ editor }: { editor: ClubEditorState }) {
  const { photo, portrait, isPortraitInReview } = editor;
  const chosen = useAddress(photo);
  const shown = isPortraitInReview ? portrait : (chosen ?? portrait);
  return (
    <Tap guard role="button" aria-label="相亲吧头像" onPress={() => void editor.choosePhoto()} style={s.portrait}>
      {shown ? (
        <Img src={shown} width={104} height={104} radius={52} />
      ) : (
        <Icon name="camera-fill" size={34} color={colors.faint} />
      )}
      {isPortraitInReview && (
        <View style={s.veil}>
          <Txt size={16} color={colors.white}>
            审核中
          </Txt>
        </View>
      )}
    </Tap>
  );
}

/** The address by which views can show a picture that is stored on the phone. */
function useAddress(photo: Picture | undefined) {
  const [address, setAddress] = useState<string>();
  useEffect(() => {
    if (photo) void files.address(photo.path).then(setAddress);
  }, [photo]);
  return photo && address;
}

interface FieldProps {
  title: string;
  isInReview: boolean;
  /** False until the club is loaded. */
  length: number | false;
  limit: number;
  children: (color: string) => ReactNode;
}

/** A text that is too long turns red. */
function Field({ title, isInReview, length, limit, children }: FieldProps) {
  const isTooLong = length !== false && length > limit;
  return (
    <>
      <View style={s.title}>
        <Txt size={16} weight={500} color={colors.ink}>
          {title}
        </Txt>
        {isInReview && (
          <View style={s.badge}>
            <Txt size={10} color={colors.white}>
              审核中
            </Txt>
          </View>
        )}
      </View>
      <View style={[s.field, isTooLong && s.tooLong]}>
        {children(isTooLong ? RED : colors.ink)}
        <Txt size={12} color={isTooLong ? RED : colors.faint} style={s.count}>
          {length !== false && `${length}/${limit}`}
        </Txt>
      </View>
    </>
  );
}

const RED = colors.danger;

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  content: { paddingHorizontal: 16, paddingBottom: 24 },
  portrait: {
    alignSelf: 'center',
    width: 104,
    height: 104,
    marginTop: 20,
    borderRadius: 52,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  veil: {
    position: 'absolute',
    width: 104,
    height: 104,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  title: { marginTop: 28, marginBottom: 12, flexDirection: 'row', alignItems: 'center', gap: 6 },
  badge: { height: 16, paddingHorizontal: 6, borderRadius: 8, justifyContent: 'center', backgroundColor: colors.amber },
  field: {
    paddingHorizontal: 14,
    borderRadius: 12,
    borderWidth: 0.5,
    borderColor: colors.ground,
    backgroundColor: colors.ground,
  },
  tooLong: { borderColor: RED },
  name: { height: 48, paddingRight: 44 },
  intro: { height: 140, marginTop: 12, marginBottom: 28, textAlignVertical: 'top', lineHeight: 22 },
  count: { position: 'absolute', right: 14, bottom: 15 },
  missing: { paddingVertical: 80 },
  region: { height: 72, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  place: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  save: { alignSelf: 'center', marginTop: 8, marginBottom: 16 },
});
