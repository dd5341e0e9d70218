import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { AndroidPayType } from '#/model/payment';
import { type ShopLook, tileColours } from './shop_look';

interface PaymentChoice {
  payType: AndroidPayType;
  payWith: (type: AndroidPayType) => void;
}

/** WeChat and Alipay. By the server's configuration, Alipay shows only after a tap. */
export function PayMethods({ state, look }: { state: PaymentChoice; look: ShopLook }) {
  const isOffered = DorvZTConfigManager.instance.isShowSupportPayText;
  const [showsAlipay, showAlipay] = useState(isOffered);
  return (
    <>
      <Txt size={14} color={look.soft} style={s.label}>
        支付方式
      </Txt>
      <View style={s.row}>
        <Method state={state} look={look} type="weChat" picture="images/weChat_new.png" name="微信支付" />
        {showsAlipay ? (
          <Method
            state={state}
            look={look}
            type="aliPay"
            picture="images/alipay.png"
            name="支付宝"
            tag={isOffered ? '支持花呗' : undefined}
          />
        ) : (
          <Tap role="button" onPress={() => showAlipay(true)} style={[s.method, s.more]}>
            <Txt size={14} color={look.soft}>
              {'其他支付方式 >'}
            </Txt>
          </Tap>
        )}
      </View>
    </>
  );
}

interface MethodProps {
  state: PaymentChoice;
  look: ShopLook;
  type: AndroidPayType;
  picture: string;
  name: string;
  tag?: string;
}

const Method = ({ state, look, type, picture, name, tag }: MethodProps) => (
  <Tap
    role="radio"
    aria-label={name}
    aria-checked={state.payType === type}
    onPress={() => state.payWith(type)}
    style={[s.method, tileColours(look, state.payType === type)]}
  >
    <Img src={picture} width={22} height={22} style={s.clear} />
    <Txt size={14} weight={500} color={look.ink}>
      {name}
    </Txt>
    {tag && (
      <View style={s.tag}>
        <Txt size={10} color={colors.white}>
          {tag}
        </Txt>
      </View>
    )}
  </Tap>
);

const s = sheet({
  clear: { backgroundColor: 'transparent' },
  label: { marginTop: 12, marginBottom: 8 },
  row: { flexDirection: 'row', gap: 9 },
  method: {
    flex: 1,
    height: 44,
    borderRadius: 12,
    borderWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 7,
    overflow: 'hidden',
  },
  more: { borderColor: 'transparent', backgroundColor: 'transparent' },
  tag: {
    position: 'absolute',
    right: 0,
    top: 0,
    height: 14,
    paddingHorizontal: 5,
    borderBottomLeftRadius: 8,
    backgroundColor: colors.aliPay,
    justifyContent: 'center',
  },
});
