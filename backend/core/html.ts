/** Markup that is safe to put into a page as it is. */
export class Html {
  constructor(readonly text: string) {}
}

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', '\'': '&#39;' }

function toMarkup(value: unknown): string {
  if (value instanceof Html) return value.text
  if (Array.isArray(value)) return value.map(toMarkup).join('')
  return value === false ? '' : String(value ?? '').replace(/[&<>"']/g, sign => entities[sign]!)
}

/** A template whose values are escaped, unless they are markup themselves. */
export const html = (parts: TemplateStringsArray, ...values: unknown[]): Html => new Html(String.raw({ raw: parts }, ...values.map(toMarkup)))

/** A plain page of the back end's own. */
export const page = (title: string, content: Html): string => html`<!doctype html>
<html lang="zh-Hans">
<meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<link rel="icon" href="data:,">
<title>${title}</title>
<style>
  body { margin: 0 auto; max-width: 720px; padding: 16px; color: #222; font: 15px/1.7 -apple-system, "PingFang SC", "Noto Sans CJK SC", sans-serif; }
  h1 { font-size: 22px; }
  h3, p { margin: 4px 0; overflow-wrap: anywhere; }
  h3 { font-size: 15px; }
  summary { padding: 14px 0; border-bottom: 1px solid #ececf0; font-weight: 600; cursor: pointer; }
  article { margin: 12px 0; padding: 12px 16px; border-radius: 12px; background: #f5f6f8; }
  article img { max-width: 160px; margin: 4px 8px 4px 0; border-radius: 8px; }
  form { display: inline-block; margin: 6px 8px 0 0; }
  form:has(label), label { display: block; }
  input, select, textarea { display: block; box-sizing: border-box; width: 100%; margin-bottom: 6px; padding: 6px 8px; border: 1px solid #d5d7de; border-radius: 8px; font: inherit; }
  button { padding: 6px 16px; border: 0; border-radius: 8px; background: #1d5fd6; color: #fff; font: inherit; cursor: pointer; }
  .label, .refusal { padding: 8px 16px; border-radius: 8px; background: #fff4dc; color: #7a4b00; }
  .refusal { margin-top: 8px; background: #ffeceb; color: #b3261e; }
  .quiet { color: #666; }
</style>
${content}`.text

/** The page of an outside party that a person plays. It says so at its top. */
export const standInPage = (title: string, content: Html): string =>
  page(title, html`<p class="label">开发环境模拟，非真实服务</p><h1>${title}</h1>${content}`)
