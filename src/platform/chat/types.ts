export interface ChatOptions {
  visitor: { name?: string; email?: string; phone?: string };
  botName?: string;
  dismissTitle?: string;
  showAgentAvailability?: boolean;
  showChatTranscriptPrompt?: boolean;
  showOfflineForm?: boolean;
}
export interface SupportChat {
  start(key: string, appId?: string): Promise<void>;
  open(options?: ChatOptions): Promise<void>;
  /** Also deletes the conversation from the phone. The chat may be started again. */
  end(): Promise<void>;
}
