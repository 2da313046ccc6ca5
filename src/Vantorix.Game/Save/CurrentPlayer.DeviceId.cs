namespace Vantorix.Game;

// The id of this device, which players can replace to start again as somebody else.
public static partial class CurrentPlayer
{
    const string ReplacementDeviceIdKey = "fakeDeviceId";

    /// <summary>If this is set, it is used instead of the device's own id.</summary>
    public static string ReplacementDeviceId = "";

    /// <summary>Id of this device. Each player's folder has its own.</summary>
    public static string DeviceId =>
        ReplacementDeviceId is { Length: > 0 } replacement ? replacement : DeviceIdentity.Current.Id;

    internal static void StoreDeviceId() => SaveData.SetString(ReplacementDeviceIdKey, ReplacementDeviceId);

    /// <summary>Turns this installation into a new player, after a confirmation.</summary>
    public static void ConfirmAndBecomeNewPlayer()
    {
        if (!ProgressSync.HasInstance)
        {
            ReplacementDeviceId = Guid.NewGuid().ToString();
            if (!SaveData.IsClosed)
                StoreDeviceId();
            return;
        }
        ConfirmPopup.Instance.AskWithWarning(
            Localize("account_new_game_ask"),
            static () =>
            {
                ReplacementDeviceId = Guid.NewGuid().ToString();
                ProgressSync.StartNewGame(callback: null, isSamePlayer: false);
            }
        );
    }
}
