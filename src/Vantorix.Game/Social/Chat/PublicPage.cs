/*
 * Joins the chat channel view to the public chat that a subclass supplies, and redraws it on every
 * change while the page is enabled.
 */
namespace Vantorix.Game;

/// <summary>A chat with many participants, updated while it is open.</summary>
public abstract class PublicPage : ChatPage
{
    public UIChatChannel channel = null!;

    protected abstract PublicChat Chat { get; }

    protected override void OnEnable()
    {
        Chat.Changed.Add(ShowLines);
        Chat.RequestMessages();
    }

    protected override void OnDisable() => Chat.Changed.Remove(ShowLines);

    protected override void Start()
    {
        channel.Begin(text => Chat.TrySend(text), SocialDoor.LongestInPublic, () => UIMatchInvite.Show(Chat));
        channel.input.DraftKey = GetType().Name;
    }

    public override void Refresh() => ShowLines();

    /// <summary>
    /// IsLoaded lets the channel tell an empty chat from one that still waits for the server.
    /// </summary>
    protected virtual void ShowLines() => channel.Show(Chat.Lines, Chat.IsLoaded);
}
