import type { Api } from '../core/api.ts'
import { html } from '../core/html.ts'
import { isLicenceTaken } from './enterpriseAuths.ts'
import { markOf, samplePath, samples, type Sample } from './samples.ts'

const titles: Record<Sample['kind'], string> = { face: '身份证人像面', back: '身份证国徽面', licence: '营业执照', permit: '开户许可证' }

const labels: Record<string, string> = {
  realName: '姓名',
  idCardNo: '证件号码',
  address: '住所',
  startDate: '签发日期',
  endDate: '有效期至',
  entName: '名称',
  licenceNo: '信用代码',
  captial: '注册资本',
  validPeriod: '营业期限至',
  establishDate: '成立日期',
  cardName: '户名',
  cardNo: '账号',
  openLicenceNo: '核准号',
}

const linesOf = ({ fields }: Sample): string[] => Object.entries(fields).map(([field, value]) => `${labels[field]}：${value}`)

async function draw(name: string, sample: Sample): Promise<Buffer> {
  const svg = html`<svg xmlns="http://www.w3.org/2000/svg" width="640" height="404" font-family="Noto Sans CJK SC, PingFang SC, Microsoft YaHei, sans-serif">
    <rect width="640" height="404" fill="#f6f1e6"/>
    <rect x="14" y="14" width="612" height="376" rx="10" fill="none" stroke="#c9b48a" stroke-width="3"/>
    <text x="320" y="78" font-size="36" font-weight="bold" text-anchor="middle" fill="#8c4a2f">${titles[sample.kind]}</text>
    ${linesOf(sample).map((line, i) => html`<text x="56" y="${132 + i * 37}" font-size="23" fill="#333">${line}</text>`)}
    <text x="320" y="368" font-size="20" text-anchor="middle" fill="#b3261e">开发环境样例，非真实证件</text>
  </svg>`
  // Few starts ever show a sample, so the renderer is loaded on demand.
  const { renderAsync } = await import('@resvg/resvg-js')
  return Buffer.concat([(await renderAsync(svg.text)).asPng(), markOf(name)])
}

const drawn = new Map<string, Promise<Buffer>>()

/** Offers the samples on /dev/, to save and then choose in the app. */
export function samplePictures(api: Api): void {
  for (const [name, sample] of Object.entries(samples)) {
    api.server.get(samplePath(name), async (_request, reply) => {
      if (!drawn.has(name)) drawn.set(name, draw(name, sample))
      return reply.type('image/png').send(await drawn.get(name))
    })
  }

  const titleOf = (sample: Sample) => titles[sample.kind] + (sample.kind === 'licence' && isLicenceTaken(api, sample.fields.licenceNo) ? '（已用于企业认证）' : '')
  api.standIns.add('证件样例与测试身份', () => Object.entries(samples).map(([name, sample]) =>
    ({ id: name, title: titleOf(sample), lines: linesOf(sample), pictures: [samplePath(name)] })))
}
