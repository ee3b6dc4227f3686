// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { addFacts } from './page_facts'
import { logIn, me } from './testing/log_in'
import { webPage } from './web_pages'

beforeEach(() => localStorage.clear())

/** A page of the platform as somebody sees it who is logged in. */
function read(name: string) {
  const { host } = logIn()
  const page = new DOMParser().parseFromString(
    webPage(new URL(addFacts(`${host.world.site}web/${name}`, host))),
    'text/html',
  )
  // A button that asks for no jump, such as one that pays, gives '' here, so there is one entry
  // for each button.
  const jumps = [...page.querySelectorAll('button')].map(
    button => /jump: "(.*?)"/.exec(button.getAttribute('onclick') ?? '')?.[1] ?? '',
  )
  return { host, text: page.body.textContent ?? '', jumps }
}

test('pages of levels know how far their reader has come', () => {
  const { host, text, jumps } = read('level')
  expect(text).toMatch(/12 级.*升到 13 级/s)
  // A page that no banner has opened gets nowhere with anything but a link.
  expect(jumps).toContain('lorvan://pname=open_live&live=2001001&user=2001')
  const { num_followers, zlevel } = host.world.people.get(me)
  // This second read logs in to a new host, so the numbers taken from the first have to come out
  // the same there.
  expect(read('broadcaster_level').text).toMatch(new RegExp(`${zlevel} 级.*${num_followers} 位粉丝`, 's'))
})

test('the guardians find a broadcaster to guard', () => {
  expect(read('guardians').jumps).toContain('lorvan://pname=invite_activity&live=2002')
  expect(read('guarding').text).toContain('24 小时')
})

test('an address can put nothing of its own into a page', () => {
  // The nick tries to get in as text between tags, the portrait by closing the attribute it stands
  // in.
  const lives = [{ id: '1', uid: 1, nick: '<b id=bad>', portrait: '"><b id=bad>' }]
  const address = new URL('http://localhost/host/web/guardians')
  address.searchParams.set('facts', JSON.stringify({ level: '<b id=bad>', lives }))
  for (const name of ['guardians', 'level']) {
    // Changing only the path keeps the facts in the query, so both pages get the same hostile
    // values.
    address.pathname = `/host/web/${name}`
    // Were one of the values parsed as markup, an element with this id would exist.
    expect(new DOMParser().parseFromString(webPage(address), 'text/html').querySelector('#bad')).toBeNull()
  }
})
