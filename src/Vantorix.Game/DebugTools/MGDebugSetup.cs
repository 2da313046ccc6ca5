namespace Vantorix.Game;

/// <summary>The developers' switches.</summary>
public static partial class MGDebugSetup
{
    /// <summary>Lines that would repeat for ever are logged too.</summary>
    public static bool logRepeats;

    /// <summary>The ship of every random-ship match, by number; 0 leaves it to chance.</summary>
    public static int pvpShip;

    public static bool skipEncValid
    {
        get => MGEncryptedData.GetBool("skipEncValid");
        set => MGEncryptedData.SetBool("skipEncValid", value);
    }

    public static bool skipLastVer
    {
        get => MGEncryptedData.GetBool("skipLastVer");
        set => MGEncryptedData.SetBool("skipLastVer", value);
    }
}
