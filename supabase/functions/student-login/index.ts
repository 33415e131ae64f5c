import { serve } from '../_shared/forward.ts'

serve('fn_student_login')
