import type { Id } from './call'

/** The people with these ids, in the order of the ids. One service writes an id as a number and another as a text. */
export function findPeople<Person extends { userId: Id }>(people: Person[], userIds: Id[]): Person[] {
  const byId = new Map(people.map(person => [String(person.userId), person]))
  return userIds.flatMap(id => byId.get(String(id)) ?? [])
}
