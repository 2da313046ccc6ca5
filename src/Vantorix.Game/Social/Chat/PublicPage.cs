namespace Vantorix.Game;

/// <summary>A chat with many participants, updated while it is open.</summary>
public abstract class PublicPage : ChatPage
{
    public UIChatChannel channel = null!;

    protected abstract PublicTalk Talk { get; }

    protected override void OnEnable()
    {
        Talk.Changed.Add(ShowLines);
        Talk.Read();
    }

    protected override void OnDisable() => Talk.Changed.Remove(ShowLines);

    protected override void Start()
    {
        channel.Begin(text => Talk.Say(text), SocialDoor.LongestInPublic, () => UIMatchInvite.Show(Talk));
        channel.input.Purpose = GetType().Name;
    }

    public override void Refresh() => ShowLines();

    protected virtual void ShowLines() => channel.Show(Talk.Lines, Talk.IsTold);
}
