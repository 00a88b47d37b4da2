package app.riders.chat

import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.CodedException
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import zendesk.android.Zendesk
import zendesk.messaging.android.DefaultMessagingFactory

class SupportChatModule : Module() {
  private var isStarted = false

  override fun definition() = ModuleDefinition {
    Name("SupportChat")

    AsyncFunction("start") { key: String, promise: Promise ->
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      Zendesk.initialize(
        context = context,
        channelKey = key,
        successCallback = {
          isStarted = true
          promise.resolve(null)
        },
        failureCallback = { error -> promise.reject(ChatNotStarted(error)) },
        messagingFactory = DefaultMessagingFactory(),
      )
    }

    AsyncFunction("open") {
      if (!isStarted) throw ChatNotStarted(null)
      Zendesk.instance.messaging.showMessaging(appContext.throwingActivity)
    }

    AsyncFunction("end") {
      Zendesk.invalidate()
      isStarted = false
    }.runOnQueue(Queues.MAIN)
  }
}

private class ChatNotStarted(cause: Throwable?) : CodedException("The support chat has not started", cause)
