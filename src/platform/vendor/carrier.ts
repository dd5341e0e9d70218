import { askVendor } from './ask_vendor';
import { standIns } from './vendors';

export interface PreLogin {
  /** 7000 for success. */
  code: number;
  /** The SIM card's number, masked. */
  phone: string;
  operator: 'CM' | 'CU' | 'CT' | '';
}

export interface CarrierLogin {
  /** 6000 for success: then the message is the token. */
  code: number;
  message: string;
}

/** Logs in with the number of the SIM card, which the carrier proves. */
export const carrier = {
  /** Whether phone and network can do it. */
  isAvailable: async () => standIns,

  preLogin: async (): Promise<PreLogin> =>
    standIns ? { code: 7000, phone: '138****0000', operator: 'CM' } : { code: 7001, phone: '', operator: '' },

  async login(): Promise<CarrierLogin> {
    const answer = await askVendor<{ token: string }>('carrier', 'login');
    return answer ? { code: 6000, message: answer.token } : { code: 6002, message: '用户取消' };
  },
};
