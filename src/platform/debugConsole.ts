/**
 * The on-device console shows the log and facts about the phone. Anyone who holds the phone can start it, so the tools for requests,
 * storage and elements stay out, and it runs no typed code: each would reveal tokens, passwords or identity numbers.
 */
export async function startDebugConsole(): Promise<void> {
  const { default: eruda } = await import('eruda')
  eruda.init({ tool: ['console', 'info'] })
  eruda.get('console')!.config.set('jsExecution', false)
  eruda.remove('settings')
}
