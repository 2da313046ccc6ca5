namespace Vantorix.Game;

/// <summary>Where the player lives.</summary>
[Unbuilt("the look-up of the player's country: it is unknown at once")]
public partial class FlagManager : TSingleton<FlagManager>
{
    /// <summary>A country is known in this run.</summary>
    public static bool gotCountryCode { get; private set; }

    public static string GetMyContryCode() => "";

    /// <summary>Calls back when the look-up has ended, whatever it found.</summary>
    public void LoadCountryCode(Action onComplete, bool isExtra = false) => onComplete();
}
