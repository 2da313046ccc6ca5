namespace Vantorix.Game;

/// <summary>How many changes the server has not heard of yet, for players who want to see more.</summary>
public sealed class SyncCount : Component
{
    public Color sending, able, unable;
    public Text text = null!;

    int shown = -1;

    protected override void Update()
    {
        UpdateProfileBehaviour log = UpdateProfileBehaviour.instance;
        text.Color = log.IsUploading ? sending : log.CanUpload ? able : unable;
        if (log.Waiting == shown)
            return;
        shown = log.Waiting;
        text.Value = shown == 0 ? "" : Say("sync_waiting", shown);
    }
}
