import { serve } from '../_shared/forward.ts'

serve('fn_delete_child')
