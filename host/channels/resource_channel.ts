import type { HostChannel } from './channel'

export const resourceHostChannel: HostChannel = {
  name: 'lvlive.resources',
  methods: {
    fileFor: ({ resources }, args) => ({ path: resources.pathOf(args.text('name')) }),
    write: ({ resources }, args) => ({ path: resources.write(args.text('name'), args.text('data')) }),
  },
}
