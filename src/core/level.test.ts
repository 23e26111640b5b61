/*
 * Checks whether a user meets a required level in both commission modes, and which of two
 * requirements counts in which mode. The mode comes from the stored `setting`, so it is written
 * before the check.
 */
import { describe, expect, it } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { pelDopowerStatusVux, requiredLevel } from './level'

const visitor = { agentType: '', agentLevel: '' }
const grades = 1
const levels = 0

describe('a level is met', () => {
  it.each([
    [grades, 3, { agentType: '2' }, false],
    [grades, 3, { agentType: '3' }, true],
    [grades, '3', { agentType: 10 }, true],
    [grades, 1, visitor, false],
    [grades, '0', visitor, true],
    [levels, '2|1', { agentType: 1, agentLevel: 3 }, true],
    [levels, '2|1', { agentType: 2, agentLevel: 1 }, true],
    [levels, '2|1', { agentType: 3, agentLevel: 9 }, false],
    [levels, '2|1', { agentType: 2, agentLevel: 0 }, false],
    [levels, '2', { agentType: 1, agentLevel: 9 }, false],
  ])('in mode %s, asking %j of %j: %s', (commission_mode, power, user, isMet) => {
    fakePhone()
    storage.set('setting', { commission_mode })
    expect(pelDopowerStatusVux(power, user)).toBe(isMet)
    // The same user is checked again from the storage, which is read when no user is passed.
    for (const [key, value] of Object.entries(user)) storage.set(key, value)
    expect(pelDopowerStatusVux(power)).toBe(isMet)
  })

  it('by the requirement that counts in the mode', () => {
    fakePhone()
    expect(requiredLevel({ newgrade: 3, power: '2|1' })).toBe('2|1')
    storage.set('setting', { commission_mode: '1' })
    expect(requiredLevel({ newgrade: 3, power: '2|1' })).toBe(3)
  })
})
