import type { PageModule } from '../../core/designs.ts'
import { bestsellers, cheap, forYou, sale, taobao } from './campaigns.ts'
import { project } from './category.ts'
import { circle } from './circle.ts'
import { details, malldetails } from './details.ts'
import { guide } from './guide.ts'
import { home } from './home.ts'
import { platformHomes } from './platforms.ts'
import { search } from './search.ts'
import { popups, service } from './service.ts'
import { mall, o2o } from './shops.ts'
import { user } from './user.ts'

/** The pages that the operator designs, by the name under which the app asks for them. */
export const designs: Record<string, PageModule[]> = {
  ...{ home, user, circle, mall, o2o, ...platformHomes },
  ...{ details, malldetails, project, search },
  ...{ sale, taobao, cheap, bestsellers, 'for-you': forYou },
  ...{ guide, service, popups },
}
