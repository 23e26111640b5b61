import './designs/index.ts'
import './settings.ts'
