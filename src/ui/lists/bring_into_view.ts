/** For the `ref` of a row's current item: moves it to the middle of its row, as far as that scrolls. */
export function bringIntoView(item: HTMLElement | null): void {
  const row = item?.parentElement
  if (row)
    row.scrollTo({ left: item.offsetLeft - (row.clientWidth - item.offsetWidth) / 2, behavior: 'smooth' })
}
