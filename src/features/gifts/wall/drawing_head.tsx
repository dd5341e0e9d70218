import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { night } from '#/components/panel_look';
import type { SendScrawlGiftController } from './drawing';

interface HeadProps {
  drawing: SendScrawlGiftController;
  onClose: () => void;
}

/** The strip above the panel while the user draws: templates, the number and price of the gifts, undo and clear. */
export function GiftWarpScrawlHead({ drawing, onClose }: HeadProps) {
  useRedraw(drawing);
  const { templates, scrawlList, maxCount } = drawing;
  const grey = scrawlList.length ? '' : '_gary';
  return (
    <View style={s.strip}>
      <View style={s.templates}>
        {templates.length > 0 && (
          <Txt size={12} color={night.soft} style={s.title}>
            选择要发的模板
          </Txt>
        )}
        <Strip contentContainerStyle={s.row}>
          {templates.map((template, i) => (
            <Tap
              key={template.id}
              sinks
              role="button"
              aria-label={`模板${i + 1}`}
              onPress={() => drawing.addTemplate(template)}
              style={s.template}
            >
              <Img src={template.iconUrl} width={36} height={36} fit="contain" style={s.clear} />
            </Tap>
          ))}
        </Strip>
      </View>
      <View>
        <Txt size={12} color={night.soft} style={s.count}>
          <Txt size={12} weight={600} color={night.gold}>
            {scrawlList.length}
          </Txt>
          /{maxCount} (
          <Txt size={12} weight={600} color={night.gold}>
            {drawing.getScrawlPrice()}
          </Txt>
          钻)
        </Txt>
        <View style={s.buttons}>
          <Control label="撤销" picture={`scrawl_backout${grey}`} onPress={() => drawing.backOut()} />
          <Control label="清空" picture={`scrawl_delete${grey}`} onPress={() => drawing.cleanScrawl()} />
          <Control label="关闭" picture="scrawl_close" size={25} onPress={onClose} />
        </View>
      </View>
    </View>
  );
}

interface ControlProps {
  label: string;
  picture: string;
  size?: number;
  onPress: () => void;
}

const Control = ({ label, picture, size = 30, onPress }: ControlProps) => (
  <Tap role="button" aria-label={label} onPress={onPress} style={s.button}>
    <Img src={`images/${picture}.png`} width={size} height={size} style={s.clear} />
  </Tap>
);

const s = sheet({
  strip: {
    height: 94,
    marginBottom: -20, // up to the panel, below its round corners
    paddingLeft: 14,
    paddingRight: 6,
    paddingBottom: 23,
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 8,
    backgroundColor: colors.dusk,
  },
  templates: { flex: 1 },
  title: { marginBottom: 2 },
  row: { gap: 8, alignItems: 'center', height: 46 },
  template: {
    width: 42,
    height: 42,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: night.tile,
  },
  clear: { backgroundColor: 'transparent' },
  count: { textAlign: 'right', paddingRight: 10 },
  buttons: { flexDirection: 'row', height: 46, alignItems: 'center' },
  button: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center' },
});
