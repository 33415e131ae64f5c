import { serve } from '../_shared/forward.ts'

serve('fn_issue_cards')
