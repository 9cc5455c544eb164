import type { Page } from '@playwright/test'
import type { Network } from './network'

/** What every step of the road works with. */
export interface Road extends Network {
  /** 顾明远 of 启明储能 takes the project over, and is party A, who pays. */
  gu: Page
  /** 王启明 of 恒岳电气 publishes the lead, and is party B, who delivers. */
  wang: Page
  /** The computer on which the outside parties are played. */
  desk: Page
}

export const PROJECT = '港区冷库储能'
export const CONTRACT = '储能柜供货'
export const TASK = '交付首批储能柜'
export const ORDER = '首批到货款'
