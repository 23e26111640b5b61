import type { PhoneContext } from '../phone/world'
import { fromSatellite } from '../coordinates'
import { addressAt, cities, type Place } from './cities'
import { isAllowed } from './permissions'
import type { Location, Permissions } from './types'

const realPlace = () =>
  new Promise<Place | undefined>((resolve) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(fromSatellite({ lon: coords.longitude, lat: coords.latitude })),
      () => resolve(undefined),
      { timeout: 10_000, maximumAge: 60_000 },
    )
  })

export function createLocation({ settings }: Pick<PhoneContext, 'settings'>, permissions: Permissions): Location {
  return {
    enabled: () => settings.locationOn,

    async locate() {
      if (!settings.locationOn || !(await isAllowed(permissions, 'location'))) return { status: false }
      const place = settings.city ? cities.find(({ name }) => name === settings.city) : await realPlace()
      return place ? { status: true, lon: place.lon, lat: place.lat } : { status: false }
    },

    async addressOf(lon, lat) {
      const address = addressAt({ lon: Number(lon), lat: Number(lat) })
      return address ? { status: true, ...address } : { status: false }
    },
  }
}
