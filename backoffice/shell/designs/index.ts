import './guide.ts'
import './home.ts'
import './popups.ts'
import './user.ts'
