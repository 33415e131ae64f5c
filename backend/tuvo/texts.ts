const tr = {
  title: 'Tuvo hesabı',
  back: "Ravelo'ya dön",
  intro: 'Ravelo için tek hesap: e-posta adresin ve parolanla gir.',
  email: 'E-posta',
  password: 'Parola (en az 10 karakter)',
  signIn: 'Giriş yap',
  signUp: 'Yeni hesap aç',
  children: 'Çocuk kodları',
  childrenIntro:
    "Çocuk Ravelo'ya 8 haneli kodla girer. Kodu ona söyle ya da bir kâğıda yaz; adını yazma.",
  newChild: 'Yeni çocuk için kod al',
  newCode: 'Yeni kod',
  codeFor: 'Çocuğun kodu',
  codeOnce: 'Kodu şimdi not et: bir daha gösterilmez.',
  invalid: 'E-posta ya da parola uymadı.',
  unprocessable: 'Bu adresin hesabı var, ya da parola 10 karakterden kısa.',
  locked: 'Çok fazla deneme. Beş dakika sonra yeniden dene.',
  address: "Bu dönüş adresi tanınmıyor. Ravelo'dan yeniden başla.",
  ended: 'Oturum bitti. Yeniden gir.',
}

const en: typeof tr = {
  title: 'Tuvo account',
  back: 'Back to Ravelo',
  intro: 'One account for Ravelo: enter with your email address and password.',
  email: 'Email',
  password: 'Password (at least 10 characters)',
  signIn: 'Sign in',
  signUp: 'Open a new account',
  children: 'Child codes',
  childrenIntro:
    'A child enters Ravelo with a code of 8 digits. Tell it or write it on paper, without a name.',
  newChild: 'Get a code for a new child',
  newCode: 'New code',
  codeFor: "The child's code",
  codeOnce: 'Write the code down now: it is not shown again.',
  invalid: 'Email or password did not match.',
  unprocessable: 'This address has an account, or the password is shorter than 10 characters.',
  locked: 'Too many tries. Try again in five minutes.',
  address: 'This return address is not known. Begin again in Ravelo.',
  ended: 'The sign-in ended. Sign in again.',
}

export type Texts = typeof tr

/** Turkish, unless the browser asks for English first. */
export const textsFor = (languages = ''): Texts & { language: string } =>
  /^en\b/i.test(languages.trim()) ? { ...en, language: 'en' } : { ...tr, language: 'tr' }
