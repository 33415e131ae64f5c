import { serve } from '../_shared/forward.ts'

serve('fn_accept_invite')
