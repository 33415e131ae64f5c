import type { Page } from '@playwright/test'

/**
 * Translates all that a tab shows, as Chrome does: unless a page forbids it when it has loaded, each
 * of its texts gives way to another one inside of two new elements, and so does every later text.
 */
export async function translatePages(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const translated = new WeakSet<Node>()

    function translateText(text: Text) {
      const element = text.parentElement
      if (translated.has(text) || !text.data.trim() || !element?.isConnected) return
      if (element.closest('[translate=no], script, style, textarea')) return
      const outer = document.createElement('font')
      const inner = document.createElement('font')
      const other = new Text(`«${text.data}»`)
      translated.add(other)
      inner.append(other)
      outer.append(inner)
      text.replaceWith(outer)
    }

    function translate(node: Node) {
      const texts = document.createTreeWalker(node, NodeFilter.SHOW_TEXT)
      const found = node instanceof Text ? [node] : []
      while (texts.nextNode()) found.push(texts.currentNode as Text)
      found.forEach(translateText)
    }

    addEventListener('load', () => {
      if (document.querySelector('meta[name=google][content=notranslate]')) return
      translate(document.body)
      new MutationObserver((changes) => {
        for (const { target, type, addedNodes } of changes)
          for (const node of type === 'characterData' ? [target] : addedNodes) translate(node)
      }).observe(document.body, { childList: true, characterData: true, subtree: true })
    })
  })
}
