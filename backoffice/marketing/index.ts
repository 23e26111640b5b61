import './entries.ts'
import './tasks.ts'
