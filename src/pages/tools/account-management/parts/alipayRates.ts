import type { SceneRate } from '@/api/payConfig'

/** Alipay's fees are the same in every industry. */
export const alipayRates: SceneRate[] = [{ appSceneName: '线下扫码', sceneRate: '0.28' }, { appSceneName: '线上扫码', sceneRate: '0.65' }]
