import { filters } from '../filter_packs'
import { get, type Services } from './service'

export const filterServices: Services = {
  LIVE_FILTERS: get(({ world: { site } }) => ({
    data: {
      filters: filters.map(([file, name], index) => ({
        id: index + 1,
        name,
        icon: `${site}covers/c0${index + 1}.webp`,
        filter_url: `${site}filters/${file}.zip`,
      })),
    },
  })),
}
