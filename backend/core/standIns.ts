import type { FastifyReply, FastifyRequest } from 'fastify'
import { formatTime, Refusal } from './answers.ts'
import type { Api } from './api.ts'
import { html, standInPage } from './html.ts'

/** Something that the person types or chooses before pressing a button. */
export interface StandInField { label: string, value?: string, options?: string[], isLong?: boolean }

export interface StandInButton {
  label: string
  fields?: Record<string, StandInField>
  /** Calls the area's own function, so that notices and frames follow. It may refuse. */
  press: (values: Record<string, string>) => void
}

/** A matter that waits for an outside party. */
export interface StandInItem {
  id: number | string
  title: string
  lines?: string[]
  pictures?: string[]
  buttons?: StandInButton[]
}

/** The outside parties that a person plays on the page /dev/, each with what waits for it. */
export class StandIns {
  readonly parties = new Map<string, () => StandInItem[]>()

  add(party: string, findItems: () => StandInItem[]): void {
    this.parties.set(party, findItems)
  }

  /** Presses a button of the first item that fits. A field without a value takes the one that the page offers. */
  press(party: string, isItem: (item: StandInItem) => boolean, label: string, values: Record<string, string> = {}): void {
    const button = this.parties.get(party)?.().find(isItem)?.buttons?.find(offered => offered.label === label)
    if (!button) throw new Refusal('该事项已处理')
    const fields = Object.entries(button.fields ?? {})
    button.press(Object.fromEntries(fields.map(([name, field]) => [name, values[name] ?? field.value ?? field.options?.[0] ?? ''])))
  }
}

function drawField([name, { label, value, options, isLong }]: [string, StandInField]) {
  if (options) return html`<label>${label}<select name="${name}">${options.map(option => html`<option ${option === value && 'selected'}>${option}</option>`)}</select></label>`
  if (isLong) return html`<label>${label}<textarea name="${name}" rows="4">${value}</textarea></label>`
  return html`<label>${label}<input name="${name}" value="${value}"></label>`
}

function drawItem(party: string, { id, title, lines = [], pictures = [], buttons = [] }: StandInItem) {
  const forms = buttons.map(({ label, fields = {} }) => html`<form method="post" action="/dev/?${new URLSearchParams({ party, item: String(id), label })}">
    ${Object.entries(fields).map(drawField)}<button>${label}</button></form>`)
  return html`<article><h3>${title}</h3>${lines.map(line => html`<p class="quiet">${line}</p>`)}
    ${pictures.length > 0 && html`<p>${pictures.map(url => html`<a href="${url}" download><img src="${url}" alt="${title}" loading="lazy"></a>`)}</p>`}${forms}</article>`
}

/** Whoever reaches the page can read SMS codes and approve anything, so it answers neither another machine nor another site's page. */
function isFromThisMachine({ ip, hostname, headers }: FastifyRequest): boolean {
  const isLocal = ['127.0.0.1', '::1', '::ffff:127.0.0.1'].includes(ip) && ['localhost', '127.0.0.1', '[::1]'].includes(hostname)
  return isLocal && (!headers.origin || headers.origin === `http://${headers.host}`)
}

/** Shows what has happened meanwhile, except where somebody is typing or pressing, and keeps the unfolded parties through a reload. */
const renewal = html`<script>
  const sections = page => [...page.querySelectorAll('details')]
  const isOpen = JSON.parse(sessionStorage.getItem('open') ?? '{}')
  for (const section of sections(document)) {
    section.open = isOpen[section.id] ?? section.open
    section.addEventListener('toggle', () => {
      isOpen[section.id] = section.open
      sessionStorage.setItem('open', JSON.stringify(isOpen))
    })
    section.addEventListener('input', () => { section.isEdited = true })
  }

  async function renew() {
    const text = await (await fetch('/dev/')).text()
    const fresh = new DOMParser().parseFromString(text, 'text/html')
    for (const section of sections(document)) {
      const { innerHTML } = fresh.getElementById(section.id) ?? section
      const isInUse = section.isEdited || section.querySelector(':active, :is(input, select, textarea):focus')
      if (!isInUse && section.innerHTML !== innerHTML) section.innerHTML = innerHTML
    }
  }
  setInterval(() => document.hidden || renew().catch(() => {}), 2000)
</script>`

/** The page /dev/. The party that was last played is unfolded. */
export function standInsPage({ server, standIns, deadlines, world }: Api): void {
  standIns.add('到期事项', () => deadlines.all().map(deadline => ({
    id: deadline.id,
    title: deadlines.describe(deadline),
    lines: [`${formatTime(deadline.time)} 到期`],
    buttons: [{ label: '立即到期', press: () => deadlines.end(deadline) }],
  })))

  function draw(reply: FastifyReply, opened?: string, refusal?: string) {
    const parties = [...standIns.parties].map(([party, findItems]) => {
      const items = findItems()
      return html`<details id="${party}" ${party === opened && 'open'}><summary>${party}（${items.length}）</summary>
        ${items.length ? items.map(item => drawItem(party, item)) : html`<p class="quiet">没有等待处理的事项</p>`}</details>`
    })
    const content = html`${!!refusal && html`<p class="refusal" role="alert">${refusal}</p>`}${parties}${renewal}`
    return reply.type('text/html; charset=utf-8').header('x-frame-options', 'DENY').send(standInPage('外部服务', content))
  }

  server.addHook('onRequest', async (request, reply) => {
    if (request.routeOptions.url?.startsWith('/dev/') && !isFromThisMachine(request)) return reply.code(403).send()
  })
  server.get<{ Querystring: { party?: string } }>('/dev/', ({ query }, reply) => draw(reply, query.party))
  server.post<{ Querystring: Record<'party' | 'item' | 'label', string>, Body?: Record<string, string> }>('/dev/', ({ query, body }, reply) => {
    try {
      standIns.press(query.party, ({ id }) => String(id) === query.item, query.label, body)
    }
    catch (error) {
      if (error instanceof Refusal) return draw(reply, query.party, error.message)
      throw error
    }
    world.save()
    return reply.redirect(`/dev/?party=${encodeURIComponent(query.party)}`, 303)
  })
}
