namespace Vantorix.Game;

/// <summary>
/// Shows how many changes the server has not received yet, if the player has turned on additional information.
/// </summary>
public sealed class SyncCount : Component
{
    public Color sending;
    public Color able;
    public Color unable;
    public Text text = null!;

    int shown = -1;

    protected override void Update()
    {
        UpdateProfileBehaviour log = UpdateProfileBehaviour.instance;
        if (log.IsUploading)
            text.Color = sending;
        else
            text.Color = log.CanUpload ? able : unable;
        if (log.Waiting == shown)
            return;
        shown = log.Waiting;
        text.Value = shown == 0 ? "" : Localize("sync_waiting", shown);
    }
}
