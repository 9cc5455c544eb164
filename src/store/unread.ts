/** The ids of a chat's unread messages, and of those among them that mention the user or everybody. */
export interface StoredUnread { unread: number[], mentionsMe: number[], mentionsAll: number[] }

/** What is unread in one chat. The count and the mention marks are derived from it, so they can't drift apart. */
export class Unread {
  private readonly ids: Set<number>
  private readonly mentionsMe: Set<number>
  private readonly mentionsAll: Set<number>

  constructor({ unread, mentionsMe, mentionsAll }: Partial<StoredUnread>) {
    this.ids = new Set(unread)
    this.mentionsMe = new Set(mentionsMe)
    this.mentionsAll = new Set(mentionsAll)
  }

  add(id: number, { atMe, atAll }: { atMe: boolean, atAll: boolean }): void {
    this.ids.add(id)
    if (atMe) this.mentionsMe.add(id)
    if (atAll) this.mentionsAll.add(id)
  }

  remove(id: number): void {
    for (const ids of [this.ids, this.mentionsMe, this.mentionsAll]) ids.delete(id)
  }

  removeUpTo(lastId: number): void {
    for (const id of this.ids) if (id <= lastId) this.remove(id)
  }

  /** Infinity when nothing is unread. */
  first(): number {
    return Math.min(...this.ids)
  }

  get count(): number { return this.ids.size }
  get atMe(): boolean { return this.mentionsMe.size > 0 }
  get atAll(): boolean { return this.mentionsAll.size > 0 }

  toStored(): StoredUnread {
    return { unread: [...this.ids], mentionsMe: [...this.mentionsMe], mentionsAll: [...this.mentionsAll] }
  }
}
