import ExpoModulesCore
import ZendeskSDK
import ZendeskSDKMessaging

public class SupportChatModule: Module {
  public func definition() -> ModuleDefinition {
    Name("SupportChat")

    AsyncFunction("start") { (key: String, promise: Promise) in
      Zendesk.initialize(withChannelKey: key, messagingFactory: DefaultMessagingFactory()) { result in
        switch result {
        case .success: promise.resolve(nil)
        case .failure(let error): promise.reject(ChatNotStarted().causedBy(error))
        }
      }
    }
    .runOnQueue(.main)

    AsyncFunction("open") {
      guard let chat = Zendesk.instance?.messaging?.messagingViewController(),
        let screen = self.appContext?.utilities?.currentViewController()
      else { throw ChatNotStarted() }
      // The chat stands in a navigation controller, which gives it a way back.
      screen.present(UINavigationController(rootViewController: chat), animated: true)
    }
    .runOnQueue(.main)

    AsyncFunction("end") {
      // "true" deletes the conversation from the phone as well.
      Zendesk.invalidate(true)
    }
    .runOnQueue(.main)
  }
}

private final class ChatNotStarted: Exception {
  override var reason: String { "The support chat has not started" }
}
