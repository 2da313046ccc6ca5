namespace Vantorix.Game;

/// <summary>
/// Shows how many changes the server has not received yet, if the player has turned on additional information.
/// </summary>
public sealed class PendingChangesLabel : Component
{
    public Color UploadingColor;
    public Color ConnectedColor;
    public Color DisconnectedColor;
    public Text Label = null!;

    int shownCount = -1;

    protected override void Update()
    {
        ProfileChangeLog log = ProfileChangeLog.Instance;
        if (log.IsUploading)
            Label.Color = UploadingColor;
        else
            Label.Color = log.CanUpload ? ConnectedColor : DisconnectedColor;
        if (log.PendingCount == shownCount)
            return;
        shownCount = log.PendingCount;
        Label.Value = shownCount == 0 ? "" : Localize("save_unsent_changes", shownCount);
    }
}
