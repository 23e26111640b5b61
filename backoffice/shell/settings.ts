import { appSettings } from '../core/settings.ts'

/** Which prompts the home page shows. */
export const welcome = appSettings(
  {
    isHomeChannel: 1,
    isHomeLogin: 1,
    /** 1: adverts and recommended goods pop up once a day at most. */
    goodsAdlayer: '1',
    goodsRecommend: '1',
    goodsRecommendType: '1',
    recommend_url: 'common/recommend',
  },
  'base',
)
