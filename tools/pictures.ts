// Plays a class's first lesson and photographs it for the guides in docs: npm run pictures
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { createInstance } from 'i18next'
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

const readTexts = (name: string) => JSON.parse(readFileSync(`src/i18n/texts/${name}.json`, 'utf8'))

/** The interface's texts by their keys: every button is found by its name in that language. */
async function textsOf(language: Language): Promise<(key: string) => string> {
  const translation = { ...readTexts(language), ...readTexts(`${language}.bundles`) }
  const texts = createInstance()
  await texts.init({ lng: language, resources: { [language]: { translation } } })
  return (key) => texts.t(key)
}

/** Somebody who uses the app on a device of their own. */
class Person {
  readonly page: Page
  private readonly text: (key: string) => string

  constructor(page: Page, text: (key: string) => string) {
    this.page = page
    this.text = text
  }

  see(key: string): Locator {
    return this.page.getByText(this.text(key))
  }

  /** Presses several things, one after the other. */
  async press(role: 'link' | 'tab' | 'button', ...keys: string[]): Promise<void> {
    for (const key of keys)
      await this.page
        .getByRole(role, { name: this.text(key), exact: true })
        .first()
        .click()
  }

  async choose(key: string, value: string): Promise<void> {
    await this.page.getByLabel(this.text(key)).selectOption(value)
  }

  async fill(values: Record<string, string>): Promise<void> {
    for (const [key, value] of Object.entries(values))
      await this.page.getByLabel(this.text(key)).fill(value)
  }
}

/** Where the pictures for the guide in one language are taken. */
class Studio {
  private readonly browser: Browser
  private readonly canvas: Canvas
  private readonly cloud: Cloud
  private readonly language: Language

  constructor(browser: Browser, canvas: Canvas, cloud: Cloud, language: Language) {
    this.browser = browser
    this.canvas = canvas
    this.cloud = cloud
    this.language = language
  }

  async invite(viewport: typeof DESK): Promise<Person> {
    const { locale } = languages[this.language]
    const baseURL = this.cloud.address
    const options = { baseURL, deviceScaleFactor: SHARPNESS, locale, viewport }
    const context = await this.browser.newContext(options)
    return new Person(await context.newPage(), await textsOf(this.language))
  }

  /** Takes the whole screen, or one part of it with some room around. */
  async take(name: string, { page }: Person, part?: Locator): Promise<void> {
    await page.waitForTimeout(SETTLED_MS)
    await part?.scrollIntoViewIfNeeded()
    const box = await part?.boundingBox()
    const clip = box && {
      ...{ x: box.x - ROOM, y: box.y - ROOM },
      ...{ width: box.width + 2 * ROOM, height: box.height + 2 * ROOM },
    }
    const photo = await page.screenshot(clip ? { clip } : {})
    writeFileSync(join(folder, `${name}.${this.language}.webp`), await this.canvas.pack(photo))
  }
}

async function register(studio: Studio, teacher: Person, email: string, invite: string) {
  await teacher.page.goto('/?splash=1')
  await teacher.press('link', 'welcome.haveCode')
  await teacher.press('tab', 'cloud.tabs.teacher')
  await teacher.fill({
    'cloud.account.email': email,
    'cloud.account.password': 'a long password',
    'cloud.account.invite': invite,
  })
  await studio.take('sign-in', teacher, teacher.page.locator('form'))
  await teacher.press('button', 'cloud.teacher.register')
  await teacher.press('link', 'teacher.title')
  await teacher.page.getByTestId('teacher-page').waitFor()
}

/** Answers the codes on the cards, three for each child. */
async function openClass(studio: Studio, teacher: Person): Promise<string[]> {
  const { page } = teacher
  await teacher.fill({ 'cloud.teacher.className': '2-A' })
  await teacher.press('button', 'cloud.teacher.createClass')
  await teacher.fill({ 'teacher.classes.addCodes': '2A-01\n2A-02\n2A-03' })
  await studio.take('class', teacher)
  await teacher.press('button', 'cloud.teacher.addButton', 'teacher.cards.issueAll')
  const card = page
    .getByRole('listitem')
    .filter({ has: teacher.see('teacher.cards.how') })
    .first()
  await card.waitFor()
  await page.setViewportSize(PAPER)
  await page.emulateMedia({ media: 'print' })
  await studio.take('card', teacher, card)
  await page.emulateMedia({ media: 'screen' })
  await page.setViewportSize(DESK)
  return page.getByRole('definition').allTextContents()
}

async function copyCard(child: Person, [joinCode = '', studentCode = '', card = '']: string[]) {
  await child.page.goto('/#ders')
  await child.fill({
    'cloud.student.joinCode': joinCode,
    'cloud.student.studentCode': studentCode,
    'cloud.student.card': card,
  })
}

async function teach(studio: Studio, teacher: Person, children: [Person, Person]) {
  await teacher.press('tab', 'teacher.tabs.pack')
  await teacher.press('button', 'teacher.live.start')
  for (const child of children)
    await child.press('button', 'cloud.student.submit', 'live.join.connect')
  await teacher.press('button', 'teacher.pack.next')
  await studio.take('lesson', teacher)
  await teacher.press('button', 'teacher.pack.send')
  await studio.take('step', children[0])

  await teacher.press('tab', 'teacher.tabs.live')
  await teacher.choose('teacher.live.rounds', '2')
  await teacher.press('button', 'teacher.live.sendHome')
  for (const child of children) {
    await child.see('live.kind.home_game').waitFor()
    await child.press('button', 'live.inbox.open', 'live.runner.startHome')
    for (const listen of ['game-play', 'game-new']) {
      await child.page.getByTestId(listen).click()
      await child.page.getByTestId('game-home').click()
    }
    await child.see('live.run.sent').waitFor()
  }
  await studio.take('answers', teacher, teacher.page.getByRole('table'))
}

async function photographClass(studio: Studio, email: string, invite: string): Promise<void> {
  const teacher = await studio.invite(DESK)
  await register(studio, teacher, email, invite)
  const codes = await openClass(studio, teacher)

  const [first, second] = [await studio.invite(TABLET), await studio.invite(TABLET)]
  await copyCard(first, codes)
  await studio.take('tablet', first, first.page.locator('form'))
  await copyCard(second, codes.slice(3))
  await teach(studio, teacher, [first, second])

  await first.page.goto('/#yol')
  await first.see('yol.teacherPanel').click()
  await first.see('yol.timeNone').scrollIntoViewIfNeeded()
  await studio.take('all-weeks', first)
}

/** A child's map after the first weeks, for the README. */
async function photographMap(browser: Browser, { address }: Cloud): Promise<void> {
  const viewport = { width: 1440, height: 900 }
  const { locale } = languages.tr
  const page = await browser.newPage({ viewport, deviceScaleFactor: 2 / 3, locale })
  const progress = { v: 1, completed: [1, 2, 3, 4], unlockAll: false, homeworkPending: [] }
  await page.addInitScript(
    (text) => localStorage.setItem('ravelo.yol.v1', text),
    JSON.stringify(progress),
  )
  await page.goto(`${address}/#yol`, { waitUntil: 'networkidle' })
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
      const studio = new Studio(browser, canvas, cloud, language)
      await photographClass(studio, languages[language].email, cloud.invite)
      if (language === 'tr') await photographMap(browser, cloud)
    } finally {
      await cloud.stop()
    }
  }
} finally {
  await Promise.all([browser.close(), canvas.close()])
}
