import { beforeEach, describe, expect, it } from 'vitest'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import { isModuleShown, isUserModuleShown } from './visibility'

beforeEach(() => void fakePhone())

const grades = { commission_mode: 1 }
const levels = { commission_mode: 0 }
const user = { uid: 7, agentType: 2, agentLevel: 3 }

describe('a module of the home page', () => {
  it.each([
    ['before the settings are loaded', {}, { iosswitch: 1, islogin: 1, newgrade: 9 }, undefined, true],
    ['during a review', grades, { iosswitch: '1' }, undefined, false],
    ['hidden only for the other system', grades, { androidswitch: 1, iosswitch: 0 }, undefined, true],
    ['for logged-in users, on a page without a user', grades, { islogin: 1 }, undefined, false],
    ['for logged-in users', grades, { islogin: '1' }, user, true],
    ['for a higher grade', grades, { newgrade: 3 }, undefined, false],
    ['for this grade', grades, { newgrade: 2, level_power: '0|9' }, undefined, true],
    ['for this level', levels, { newgrade: 9, level_power: '2|3' }, undefined, true],
    ['for a higher level', levels, { level_power: '2|4' }, undefined, false],
  ])('%s', (_, setting, box, power, isShown) => {
    storage.set('setting', setting)
    storage.set('isIosShen', 1)
    storage.set('agentType', 2)
    storage.set('agentLevel', 3)
    expect(isModuleShown(box, power)).toBe(isShown)
  })
})

describe('a module of the personal centre', () => {
  it.each([
    ['without a user', { islogin: 1 }, undefined, true],
    ['for logged-in users, seen by a guest', { islogin: 1 }, { ...user, uid: '' }, false],
    ['for logged-in users', { islogin: 1 }, user, true],
    ['during a review for Android', { androidswitch: 1 }, user, true],
    ['for a higher grade', { newgrade: 3 }, user, false],
  ])('%s', (_, box, power, isShown) => {
    storage.set('setting', grades)
    storage.set('isAndroidShen', 1)
    expect(isUserModuleShown(box, power)).toBe(isShown)
  })
})
