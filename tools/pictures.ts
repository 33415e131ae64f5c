// Plays a class's first lesson and photographs it for the guides in docs: npm run pictures
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Browser, chromium, type Locator, type Page } from 'playwright'
import { type Cloud, startCloud } from '../e2e/cloud'
import { requireBrowser } from './browser.mjs'
import { Canvas } from './drawings/canvas'

const folder = 'docs/pictures'
const DESK = { width: 1100, height: 680 }
const TABLET = { width: 800, height: 600 }
const PAPER = { width: 718, height: 1047 }
const SHARPNESS = 1.5
const ROOM = 4
/** By then, everything that moves into place has stopped. */
const SETTLED_MS = 1000

const languages = {
  tr: { locale: 'tr-TR', email: 'ogretmen@example.org' },
  en: { locale: 'en-GB', email: 'teacher@example.org' },
}
type Language = keyof typeof languages

type Texts = { [key: string]: string | Texts }
const readTexts = (name: string) =>
  JSON.parse(readFileSync(`src/i18n/texts/${name}.json`, 'utf8')) as Texts

/** The interface's texts by their keys: every button is found by its name in that language. */
function textsOf(language: Language) {
  const texts: Texts = { ...readTexts(language), ...readTexts(`${language}.bundles`) }
  return (key: string): string => {
    const found = key
      .split('.')
      .reduce<string | Texts | undefined>(
        (within, part) => (typeof within === 'object' ? within[part] : undefined),
        texts,
      )
    if (typeof found !== 'string') throw new Error(`There is no text ${key}`)
    return found
  }
}

interface Studio {
  browser: Browser
  canvas: Canvas
  cloud: Cloud
}

/** Somebody who uses the app on a device of their own. */
class Person {
  readonly page: Page
  readonly text: (key: string) => string

  constructor(page: Page, text: (key: string) => string) {
    this.page = page
    this.text = text
  }

  find(role: 'link' | 'tab' | 'button', key: string): Locator {
    return this.page.getByRole(role, { name: this.text(key), exact: true })
  }

  /** Presses several things, one after the other. */
  async press(role: 'link' | 'tab' | 'button', ...keys: string[]): Promise<void> {
    for (const key of keys) await this.find(role, key).first().click()
  }

  async fill(values: Record<string, string>): Promise<void> {
    for (const [key, value] of Object.entries(values))
      await this.page.getByLabel(this.text(key)).fill(value)
  }
}

async function photographClass({ browser, canvas, cloud }: Studio, language: Language) {
  const { locale, email } = languages[language]
  const text = textsOf(language)

  async function sit(viewport: typeof DESK): Promise<Person> {
    const options = { baseURL: cloud.address, deviceScaleFactor: SHARPNESS, locale, viewport }
    return new Person(await (await browser.newContext(options)).newPage(), text)
  }

  /** Takes the whole screen, or one part of it with some room around. */
  async function take(name: string, { page }: Person, part?: Locator): Promise<void> {
    await page.waitForTimeout(SETTLED_MS)
    await part?.scrollIntoViewIfNeeded()
    const box = await part?.boundingBox()
    const clip = box && {
      ...{ x: box.x - ROOM, y: box.y - ROOM },
      ...{ width: box.width + 2 * ROOM, height: box.height + 2 * ROOM },
    }
    const photo = await page.screenshot(clip ? { clip } : {})
    writeFileSync(join(folder, `${name}.${language}.webp`), await canvas.pack(photo))
  }

  const teacher = await sit(DESK)
  await teacher.page.goto('/?splash=1')
  await teacher.press('link', 'welcome.haveCode')
  await teacher.press('tab', 'cloud.tabs.teacher')
  await teacher.fill({
    'cloud.account.email': email,
    'cloud.account.password': 'a long password',
    'cloud.account.invite': cloud.invite,
  })
  await take('sign-in', teacher, teacher.page.locator('form'))
  await teacher.press('button', 'cloud.teacher.register')
  await teacher.press('link', 'teacher.title')
  await teacher.page.getByTestId('teacher-page').waitFor()

  await teacher.fill({ 'cloud.teacher.className': '2-A' })
  await teacher.press('button', 'cloud.teacher.createClass')
  await teacher.fill({ 'teacher.classes.addCodes': '2A-01\n2A-02\n2A-03' })
  await take('class', teacher)
  await teacher.press('button', 'cloud.teacher.addButton', 'teacher.cards.issueAll')
  const cards = teacher.page.getByRole('listitem').filter({ hasText: text('teacher.cards.how') })
  await cards.first().waitFor()
  const codes = await teacher.page.getByRole('definition').allTextContents()
  await teacher.page.setViewportSize(PAPER)
  await teacher.page.emulateMedia({ media: 'print' })
  await take('card', teacher, cards.first())
  await teacher.page.emulateMedia({ media: 'screen' })
  await teacher.page.setViewportSize(DESK)

  const children = [await sit(TABLET), await sit(TABLET)]
  for (const [index, child] of children.entries()) {
    await child.page.goto('/#ders')
    const [joinCode = '', studentCode = '', card = ''] = codes.slice(index * 3)
    await child.fill({
      'cloud.student.joinCode': joinCode,
      'cloud.student.studentCode': studentCode,
      'cloud.student.card': card,
    })
    if (index === 0) await take('tablet', child, child.page.locator('form'))
    await child.press('button', 'cloud.student.submit')
    await child.find('button', 'live.join.connect').waitFor()
  }

  await teacher.press('tab', 'teacher.tabs.pack')
  await teacher.press('button', 'teacher.live.start')
  for (const child of children) await child.press('button', 'live.join.connect')
  await teacher.press('button', 'teacher.pack.next')
  await take('lesson', teacher)
  await teacher.press('button', 'teacher.pack.send')
  await take('step', children[0]!)

  await teacher.press('tab', 'teacher.tabs.live')
  await teacher.page.getByLabel(text('teacher.live.rounds')).selectOption('2')
  await teacher.press('button', 'teacher.live.sendHome')
  for (const child of children) {
    await child.page.getByText(text('live.kind.home_game')).waitFor()
    await child.press('button', 'live.inbox.open', 'live.runner.startHome')
    for (const listen of ['game-play', 'game-new']) {
      await child.page.getByTestId(listen).click()
      await child.page.getByTestId('game-home').click()
    }
    await child.page.getByText(text('live.run.sent')).waitFor()
  }
  await take('answers', teacher, teacher.page.getByRole('table'))

  const [child] = children
  await child!.page.goto('/#yol')
  await child!.page.getByText(text('yol.teacherPanel')).click()
  await child!.page.getByText(text('yol.timeNone')).scrollIntoViewIfNeeded()
  await take('all-weeks', child!)
}

/** A child's map after the first weeks, for the README. */
async function photographMap({ browser, cloud }: Studio): Promise<void> {
  const viewport = { width: 1440, height: 900 }
  const { locale } = languages.tr
  const page = await browser.newPage({ viewport, deviceScaleFactor: 2 / 3, locale })
  const progress = { v: 1, completed: [1, 2, 3, 4], unlockAll: false, homeworkPending: [] }
  await page.addInitScript(
    (text) => localStorage.setItem('ravelo.yol.v1', text),
    JSON.stringify(progress),
  )
  await page.goto(`${cloud.address}/#yol`, { waitUntil: 'networkidle' })
  await page.waitForTimeout(SETTLED_MS)
  await page.screenshot({ path: 'docs/ravelo.png' })
}

mkdirSync(folder, { recursive: true })
const canvas = await Canvas.open()
const browser = await chromium.launch({
  executablePath: requireBrowser(),
  args: ['--autoplay-policy=no-user-gesture-required'],
})
try {
  for (const language of ['tr', 'en'] as const) {
    const cloud = await startCloud()
    try {
      const studio = { browser, canvas, cloud }
      await photographClass(studio, language)
      if (language === 'tr') await photographMap(studio)
    } finally {
      await cloud.stop()
    }
  }
} finally {
  await Promise.all([browser.close(), canvas.close()])
}
