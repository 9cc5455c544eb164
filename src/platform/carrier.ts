/** One-tap sign-in, in which the carrier verifies the phone's number. It needs an optional plugin, which a browser doesn't have. */
import { findPlugin } from './system'

export interface CarrierProof { openid: string, access_token: string }

interface Picture { path: string, size?: number }
/** What the carrier's page shows around the masked number. Sizes in px. */
export interface CarrierPage {
  background: Picture
  logo: Picture
  closeIcon: Picture
  loginButton: string
  otherButton: string
  terms: { before: string, link: string, url: string, after: string }
  checkBox: { size: number, unchecked: string, checked: string, isChecked: boolean }
}

export interface Carrier {
  preLogin: () => Promise<void>
  /** Opens the carrier's page over the lower half of the screen. Rejects when the user closes it or taps its other button. */
  login: (page: CarrierPage) => Promise<CarrierProof>
  close: () => Promise<void>
  callFunction: <Result>(call: { name: string, data: object }) => Promise<{ result: Result }>
}

/** Rejects when one-tap sign-in is not available on this device. */
export async function reachCarrier(): Promise<Carrier> {
  const carrier = findPlugin<Carrier>('CarrierLogin')
  if (!carrier) throw new Error('此设备没有本机号码登录服务')
  try {
    await carrier.preLogin()
    return carrier
  }
  catch (reason) {
    void carrier.close()
    throw reason
  }
}

/** The number that the proof stands for. */
export async function getPhoneNumber(carrier: Carrier, proof: CarrierProof): Promise<string> {
  const { result } = await carrier.callFunction<{ data: { phoneNumber: string } }>({ name: 'getPhoneNumber', data: proof })
  return result.data.phoneNumber
}
