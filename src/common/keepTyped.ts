/**
 * Reading a document takes a while, and the user writes on. Called when he has chosen the document, this remembers the form.
 * The returned function leaves out of what was read whatever he has changed since.
 */
export function keepTyped<Model extends object>(form: Model): (read: Partial<Model>) => Partial<Model> {
  const before = { ...form }
  return read => Object.fromEntries(Object.entries(read).filter(([name]) => form[name as keyof Model] === before[name as keyof Model])) as Partial<Model>
}
