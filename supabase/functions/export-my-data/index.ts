import { archiveOf } from '../../../backend/archive.ts'
import { serve } from '../_shared/forward.ts'

serve('fn_export_my_data', archiveOf)
