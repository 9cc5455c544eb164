/** The carrier vouches for the phone's own number: an optional service that comes as a plugin of the phone. A browser has none, and says so. */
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
  /** Opens over the lower half of the screen. Rejects when the user closes it or takes the other button. */
  login: (page: CarrierPage) => Promise<CarrierProof>
  close: () => Promise<void>
  callFunction: <Result>(call: { name: string, data: object }) => Promise<{ result: Result }>
}

/** Rejects when no carrier can sign in from here. */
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
