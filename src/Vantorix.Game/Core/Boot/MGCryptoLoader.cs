namespace Vantorix.Game;

/// <summary>The first component that runs. It opens the player's data, from which the boot continues.</summary>
public partial class MGCryptoLoader : Component
{
    static string[]? startupArgs;

    public static MGCryptoLoader? instance;

    /// <summary>Replaces the device's own id if it is set.</summary>
    public static string DeviceId = "";

    /// <summary>Whether the balance test of the roguelite mode runs by itself.</summary>
    public bool uniXtest;

    protected override void Wake()
    {
        instance = this;
        MGEncryptedData.Init();
    }

    /// <summary>Turns this installation into a new player, after a confirmation.</summary>
    public static void RandomizeDeviceId()
    {
        if (!SyncGameManager.hasInstance)
        {
            _RandomizeDeviceId();
            return;
        }
        DialogConfirm.Instance.Show(
            Localize("account_new_game"),
            static () =>
            {
                DeviceId = Guid.NewGuid().ToString();
                SyncGameManager.CreateNewGame(null, isSame: false);
            }
        );
    }

    static void _RandomizeDeviceId()
    {
        DeviceId = Guid.NewGuid().ToString();
        if (!MGEncryptedData.isIniting)
            CurrentPlayer.StoreDeviceId();
    }

    static string[] StartupArgs => startupArgs ??= Environment.GetCommandLineArgs();

    /// <summary>
    /// Returns the argument that follows <paramref name="parameter"/> on the command line. If the parameter is
    /// repeated, the last one counts.
    /// </summary>
    public static string? GetStartupParameter(string parameter, string[]? args = null)
    {
        args ??= StartupArgs;
        int index = args.Length < 2 ? -1 : Array.LastIndexOf(args, parameter, args.Length - 2);
        return index < 0 ? null : args[index + 1];
    }

    /// <summary>Returns -1 if the parameter is missing, and 0 if its value is no number.</summary>
    public static int GetStartupParamInt(string parameter, string[]? args = null)
    {
        if (GetStartupParameter(parameter, args) is not { Length: > 0 } text)
            return -1;
        return int.TryParse(text, out int value) ? value : 0;
    }
}
