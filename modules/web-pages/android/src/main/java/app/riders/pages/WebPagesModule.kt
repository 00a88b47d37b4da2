package app.riders.pages

import android.webkit.CookieManager
import android.webkit.WebStorage
import android.webkit.WebView
import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class WebPagesModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("WebPages")

    AsyncFunction("forget") { promise: Promise ->
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      WebStorage.getInstance().deleteAllData()
      // All web views of the app share one cache, and any of them can clear it.
      WebView(context).apply {
        clearCache(true)
        destroy()
      }
      CookieManager.getInstance().removeAllCookies { promise.resolve(null) }
    }.runOnQueue(Queues.MAIN)
  }
}
