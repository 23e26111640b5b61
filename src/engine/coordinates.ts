import type { Place } from './device/cities'

/*
 * Three coordinate systems are used in the country. The app keeps places in the one of its map service. All conversions
 * are in this file.
 */

const radius = 6378245
const flattening = 0.00669342162296594323

/** How far the national system (GCJ-02) is shifted against GPS, by the published formula. */
function shift({ lon, lat }: Place): Place {
  const x = lon - 105
  const y = lat - 35
  const wave = (of: number, a: number, b: number) => a * Math.sin(of * Math.PI) + b * Math.sin((of * Math.PI) / 3)
  const common = (20 * Math.sin(6 * x * Math.PI) + 20 * Math.sin(2 * x * Math.PI)) * (2 / 3)
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    common +
    (wave(y, 20, 40) + 160 * Math.sin((y / 12) * Math.PI) + 320 * Math.sin((y * Math.PI) / 30)) * (2 / 3)
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    common +
    (wave(x, 20, 40) + 150 * Math.sin((x / 12) * Math.PI) + 300 * Math.sin((x / 30) * Math.PI)) * (2 / 3)
  const angle = (lat * Math.PI) / 180
  const magic = 1 - flattening * Math.sin(angle) ** 2
  return {
    lat: (north * 180) / (((radius * (1 - flattening)) / (magic * Math.sqrt(magic))) * Math.PI),
    lon: (east * 180) / ((radius / Math.sqrt(magic)) * Math.cos(angle) * Math.PI),
  }
}

const turn = (Math.PI * 3000) / 180

/** From GPS (WGS-84) to the map service (BD-09). */
export function fromSatellite(place: Place): Place {
  const moved = shift(place)
  const [lon, lat] = [place.lon + moved.lon, place.lat + moved.lat]
  const length = Math.hypot(lon, lat) + 0.00002 * Math.sin(lat * turn)
  const angle = Math.atan2(lat, lon) + 0.000003 * Math.cos(lon * turn)
  return { lon: length * Math.cos(angle) + 0.0065, lat: length * Math.sin(angle) + 0.006 }
}

/** From the map service (BD-09) to the national system (GCJ-02), which all other maps use. */
export function toNational(place: { lng: number; lat: number }) {
  const [x, y] = [place.lng - 0.0065, place.lat - 0.006]
  const length = Math.hypot(x, y) - 0.00002 * Math.sin(y * turn)
  const angle = Math.atan2(y, x) - 0.000003 * Math.cos(x * turn)
  return { lng: length * Math.cos(angle), lat: length * Math.sin(angle) }
}
