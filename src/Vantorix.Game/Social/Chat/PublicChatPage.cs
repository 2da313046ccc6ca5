/*
 * Connects a chat view to the public chat that a subclass supplies through Chat. The page listens
 * for changes only while it is enabled, and redraws from the chat's current messages.
 */
namespace Vantorix.Game;

/// <summary>A chat with many participants, updated while it is open.</summary>
public abstract class PublicChatPage : ChatPage
{
    public ChatChannelView ChatView = null!;

    protected abstract PublicChat Chat { get; }

    protected override void OnEnable()
    {
        // Listen before requesting, so that an answer that comes at once is not missed.
        Chat.Changed.Add(ShowMessages);
        Chat.RequestMessages();
    }

    protected override void OnDisable() => Chat.Changed.Remove(ShowMessages);

    protected override void Start()
    {
        ChatView.Initialise(
            text => Chat.TrySend(text),
            SocialProtocol.MaxPublicMessageLength,
            () => MatchInvitePopup.Show(Chat)
        );
        // The key is the concrete class name, so each subclass keeps its own draft.
        ChatView.Input.DraftKey = GetType().Name;
    }

    public override void Refresh() => ShowMessages();

    protected virtual void ShowMessages() => ChatView.Show(Chat.Messages, Chat.IsLoaded);
}
