import { getLastVersion, UpdateType } from '@/api/system'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

const isNewer = (version: string, than: string) => version.localeCompare(than, 'en', { numeric: true }) > 0

/** Versions of the app. The operator publishes and withdraws them on /dev/. */
export function releaseCalls(api: Api): void {
  const releases = api.world.table('releases')

  api.answer(getLastVersion, { versionNo: read.words(30) }, (_user, { versionNo }) => {
    const newer = releases.filter(release => isNewer(release.versionNo, versionNo))
    const isForced = newer.some(({ type }) => type === UpdateType.FORCED)
    return { isUpdate: newer.length > 0, type: isForced ? UpdateType.FORCED : UpdateType.OPTIONAL, url: '', description: newer.at(-1)?.description ?? '' }
  })

  function publish({ versionNo = '', description = '', kind }: Record<string, string>) {
    if (!/^\d+(\.\d+){1,3}$/.test(versionNo)) throw new Refusal('版本号格式有误')
    releases.add({ versionNo, description, type: kind === '强制更新' ? UpdateType.FORCED : UpdateType.OPTIONAL })
  }
  const fields = {
    versionNo: { label: '版本号', value: '9.0.0' },
    description: { label: '更新说明', value: '优化了使用体验，修复了已知问题。' },
    kind: { label: '更新方式', options: ['可选更新', '强制更新'] },
  }
  api.standIns.add('应用版本', () => [
    { id: 'new', title: '新版本', buttons: [{ label: '发布', fields, press: publish }] },
    ...releases.all().map(({ id, versionNo, description }) =>
      ({ id, title: versionNo, lines: [description], buttons: [{ label: '撤回', press: () => releases.remove(id) }] })),
  ])
}
