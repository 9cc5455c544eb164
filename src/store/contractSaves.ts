/**
 * How the modules of the open contract are saved: each change after the one before it, while nobody else can change the module,
 * and all before the parties confirm. What a change consists of stands with its module.
 */
import { watch } from 'vue'
import { getContract, getContractIdentity } from '@/api/contract'
import { getModuleData, type ContractModule, type ModuleData, type ModulePlace, type ModuleType } from '@/api/contractModule'
import { isUnanswered } from '@/common/answers'
import { isSame } from '@/common/isSame'
import { showModal } from '@/platform/feedback'
import { sendContractFrame, toFrameModule } from './contractFrames'
import { contractStore } from './contractStore'
import { modulesInSaving, saves } from './modulesInSaving'
import { resetAtLogout } from './resetAtLogout'

const running = new Set<Promise<unknown>>()
resetAtLogout({ $reset: () => running.clear() })

interface ModuleEdit<Type extends ModuleType, Content extends Partial<ModuleData<Type>>> {
  moduleType: Type
  /**
   * Makes the user's change in the module as it is stored by now, since another party may have saved after he began. It answers the changed fields.
   * After a question it reads the module again.
   */
  change: (newest: ModuleData<Type>, read: () => Promise<ModuleData<Type>>) => Content | Promise<Content>
  send: (changed: ModulePlace & Content) => Promise<unknown>
}

export const TOLD_TOO_LATE = 'The user has read that his change came too late.'

/** While the parties look at the finished text nothing can be changed, and whoever misses that would sign the old one. */
export function tellTooLate({ title }: ContractModule): void {
  const content = `合约已进入签约确认，「${title}」仍是修改前的内容。如需修改，请先返回修改。`
  void showModal({ title: '您的修改未能保存', content, showCancel: false, confirmText: '我知道了' })
}

/** Another party can have started the confirmation without this phone having heard of it. */
async function tellIfTooLate(module: ContractModule): Promise<boolean> {
  const contract = await getContract({ id: module.contractId }).catch(() => null)
  if (!contract || contract.sts === 'EDITING') return false
  tellTooLate(module)
  void contractStore.reload()
  return true
}

/**
 * The back end answers each request for a lock with the list of all. After this time a call goes out too. If that is answered first,
 * the socket is dead and not the network slow, and the save goes on without a lock.
 */
const longestSilence = 3000
/** Another party's save is over by then. Whoever still holds the module is typing. */
const longestWait = 10_000
const LOCKED_BY_OTHERS = { code: 'LOCKED', message: '对方正在编辑该组件' }

/** Resolves once the module is the user's, and rejects if another party keeps it. Without a socket there is nobody to ask, and the save goes on. */
async function untilLocked({ id, contractId }: ContractModule, lock: () => boolean): Promise<void> {
  const isOpen = () => isSame(contractStore.openId, contractId)
  const isOwn = () => contractStore.docLockInfoList.some(entry => isSame(entry.regionId, id) && !contractStore.isForeign(entry))
  const isForeign = () => !!contractStore.findForeignLock(id)
  if (!isOpen() || isOwn() || !lock()) return
  await new Promise<void>((resolve, reject) => {
    const goOn = () => isForeign() || end()
    const timers = [
      setTimeout(() => void getContractIdentity({ id: contractId }).then(goOn, goOn), longestSilence),
      setTimeout(() => end(isForeign()), longestWait),
    ]
    const stop = watch(() => contractStore.docLockInfoList, () => {
      if (!isOpen() || isOwn()) end()
      else if (!isForeign()) lock()
    }, { flush: 'sync' })
    function end(isRefused = false) {
      stop()
      for (const timer of timers) clearTimeout(timer)
      if (isRefused) reject(LOCKED_BY_OTHERS)
      else resolve()
    }
  })
}

/** Runs a save of a module after those before it, and while nobody else can change the module. */
async function saveLocked(module: ContractModule, save: () => Promise<void>): Promise<void> {
  const { framePlace, sender } = contractStore
  const lock = () => sendContractFrame('startEdit', sender, { ...framePlace, regionId: module.id }, toFrameModule(module))
  modulesInSaving.push(module)
  try {
    await saves.inTurn(String(module.id), async () => {
      await untilLocked(module, lock)
      await save()
    })
  }
  finally {
    const place = modulesInSaving.indexOf(module)
    if (place >= 0) modulesInSaving.splice(place, 1)
    contractStore.freeModule(module, framePlace, sender)
    if (!isSame(contractStore.openId, module.contractId)) contractStore.leaveRoom(module.contractId, framePlace, sender)
  }
}

async function changeModule<Type extends ModuleType, Content extends Partial<ModuleData<Type>>>(
  { moduleType, change, send }: ModuleEdit<Type, Content>,
): Promise<void> {
  const stored = contractStore.allModuleData[moduleType]?.contractModuleResp
  if (!stored) throw new Error('合约内容尚未加载，请稍后重试')
  const module = { ...stored } as ContractModule
  const { framePlace } = contractStore
  try {
    await saveLocked(module, async () => {
      const read = () => getModuleData({ id: module.id }) as Promise<unknown> as Promise<ModuleData<Type>>
      const content = await change(await read(), read)
      await send({ contractId: module.contractId, moduleId: module.id, ...content })
      module.showFlag = content.showFlag ?? module.showFlag
      contractStore.showSaved(module, content)
    })
  }
  catch (reason) {
    throw !isUnanswered(reason) && await tellIfTooLate(module) ? TOLD_TOO_LATE : reason
  }
  finally {
    await contractStore.announceChange(module, framePlace)
  }
}

/** Has `areChangesSaved` wait for a change of the open contract. */
export function trackSave<Answer>(saving: Promise<Answer>): Promise<Answer> {
  running.add(saving)
  const end = () => running.delete(saving)
  saving.then(end, end)
  return saving
}

/**
 * Saves a module of the open contract. The others are told when the request has ended, after a failure too, so that every screen shows what is stored.
 * It rejects after a failure, and when the module's content hasn't arrived: saving then could only overwrite it unseen.
 */
export const saveModule = <Type extends ModuleType, Content extends Partial<ModuleData<Type>>>(edit: ModuleEdit<Type, Content>): Promise<void> =>
  trackSave(changeModule(edit))

/** A function of each field on the screen, which saves the field's text if that isn't saved yet. */
export const fieldSaves = new Set<() => unknown>()

/** Saves what couldn't be saved before, and waits for the saves that are under way. False if one of them has failed. */
export async function areChangesSaved(): Promise<boolean> {
  for (const saveField of fieldSaves) saveField()
  return (await Promise.allSettled([...running])).every(({ status }) => status === 'fulfilled')
}
