/** A place's names as one text, without the missing ones. A municipality such as 上海市 is both province and city, and is named once. */
export const formatPlace = (names: (string | null | undefined)[], separator = ''): string =>
  names.filter((name, index) => name && name !== names[index - 1]).join(separator)
