/*
 * Lists the filters from the JSON file, numbered from 1 in file order, with icon and archive
 * addresses built from the site.
 */
import filters from '../filters.json'
import { get, type Services } from './service'

export const filterServices: Services = {
  LIVE_FILTERS: get(({ world: { site } }) => ({
    data: {
      filters: filters.map(({ file, name }, index) => ({
        id: index + 1,
        name,
        icon: `${site}looks/${file}.webp`,
        filter_url: `${site}filters/${file}.zip`,
      })),
    },
  })),
}
