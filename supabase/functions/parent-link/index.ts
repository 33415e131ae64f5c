import { serve } from '../_shared/forward.ts'

serve('fn_parent_link')
