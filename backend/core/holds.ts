/** Something that would be stuck without a person. */
export interface Hold {
  /** The node that he can't leave meanwhile. Without one, only his account is held. */
  nodeId?: number
  /** Follows "该成员" and "您", and names the contract, the space or the circle. */
  reason: string
  /** What he must do before he cancels his account. Without it, somebody else takes over then. */
  remedy?: string
  /** The contract that he represents. */
  contract?: { id: number, name: string }
}

type Finder = (userId: number) => Hold[]

/** Who depends on a person. Each area adds its own answer, and leaving, removing and cancelling all ask here. */
export class Holds {
  private readonly finders: Finder[] = []

  add = (finder: Finder): unknown => this.finders.push(finder)
  of = (userId: number): Hold[] => this.finders.flatMap(find => find(userId))
}
