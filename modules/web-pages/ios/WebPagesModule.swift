import ExpoModulesCore
import WebKit

public class WebPagesModule: Module {
  public func definition() -> ModuleDefinition {
    Name("WebPages")

    OnCreate {
      // The operator's answers stay out of the phone's storage. On Android, each request asks for that.
      URLCache.shared.diskCapacity = 0
    }

    AsyncFunction("forget") { (promise: Promise) in
      // These two hold answers and cookies of the app's own requests.
      URLCache.shared.removeAllCachedResponses()
      HTTPCookieStorage.shared.removeCookies(since: .distantPast)
      let all = WKWebsiteDataStore.allWebsiteDataTypes()
      WKWebsiteDataStore.default().removeData(ofTypes: all, modifiedSince: .distantPast) {
        promise.resolve(nil)
      }
    }
    .runOnQueue(.main)
  }
}
