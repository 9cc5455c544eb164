/** The types with which the compiler checks links between pages. */
import type { PagePath } from '@/pages'

/**
 * The query of each page that takes one, by path. A folder of pages adds its own in its `queries.ts`:
 * `declare module '@/platform/pageQueries' { interface Queries { 'pages/friend/friend-apply': { userId: Id } } }`.
 */
export interface Queries {}

type AsText<Value> = Value extends string ? Value : Value extends number | boolean ? `${Value}` : undefined
/** The type that suits every member of a union: `A | B` becomes `A & B`. */
type Intersection<Union> = (Union extends unknown ? (member: Union) => void : never) extends (all: infer All) => void ? All : never

/** A value may also be given as its text, so that a page can hand on what it was opened with. */
type Given<Query> = { [Name in keyof Query]: Query[Name] | AsText<Query[Name]> | (undefined extends Query[Name] ? null : never) }
type Received<Query> = { [Name in keyof Query]: AsText<Query[Name]> }

/** What a link to the page gives. If the path is one of several, the query must suit them all. */
export type QueryFor<Path extends PagePath> = Intersection<Given<Queries[Path & keyof Queries]>>

/** What the page reads: every value is a text, so `1 | 2` arrives as `'1' | '2'`. */
export type QueryOf<Path extends keyof Queries> = Received<Queries[Path]>

/** The argument after a path: none without a declared query, and optional if each of its values is. */
export type QueryArgument<Path extends PagePath> = [Path & keyof Queries] extends [never]
  ? []
  : object extends QueryFor<Path> ? [query?: QueryFor<Path>] : [query: QueryFor<Path>]

/** The pages that open without a query, for tables of plain links. */
export type PlainPath = Exclude<PagePath, { [Path in keyof Queries]: object extends Queries[Path] ? never : Path }[keyof Queries]>
