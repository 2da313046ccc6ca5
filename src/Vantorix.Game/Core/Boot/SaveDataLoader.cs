namespace Vantorix.Game;

/// <summary>
/// The first component that runs. It opens the player's data; then <see cref="SaveData.StartGameWithData"/> continues
/// the boot. Other classes read the command line here.
/// </summary>
public partial class SaveDataLoader : Component
{
    static string[]? startupArgs;

    public static SaveDataLoader? Instance;

    /// <summary>If this is set, it is used instead of the device's own id.</summary>
    public static string ReplacementDeviceId = "";

    /// <summary>Whether the balance test of Universe X runs by itself.</summary>
    public bool IsUniverseTest;

    protected override void Wake()
    {
        Instance = this;
        SaveData.OpenAndBoot();
    }

    /// <summary>Turns this installation into a new player, after a confirmation.</summary>
    public static void ConfirmAndBecomeNewPlayer()
    {
        if (!ProgressSync.HasInstance)
        {
            ReplaceDeviceId();
            return;
        }
        ConfirmPopup.Instance.Show(
            Localize("account_new_game"),
            static () =>
            {
                ReplacementDeviceId = Guid.NewGuid().ToString();
                ProgressSync.StartNewGame(callback: null, isSamePlayer: false);
            }
        );
    }

    static void ReplaceDeviceId()
    {
        ReplacementDeviceId = Guid.NewGuid().ToString();
        if (!SaveData.IsClosed)
            CurrentPlayer.StoreDeviceId();
    }

    static string[] StartupArgs => startupArgs ??= Environment.GetCommandLineArgs();

    /// <summary>
    /// Returns the argument that follows <paramref name="parameter"/> on the command line. If the parameter is
    /// repeated, the last one counts.
    /// </summary>
    public static string? GetStartupText(string parameter, string[]? args = null)
    {
        args ??= StartupArgs;
        for (int i = args.Length - 2; i >= 0; i--)
        {
            if (args[i] == parameter)
                return args[i + 1];
        }
        return null;
    }

    /// <summary>Returns -1 if the parameter is missing, and 0 if its value is no number.</summary>
    public static int GetStartupNumber(string parameter, string[]? args = null)
    {
        if (GetStartupText(parameter, args) is not { Length: > 0 } text)
            return -1;
        return int.TryParse(text, out int value) ? value : 0;
    }
}
