namespace Vantorix.Game;

public static partial class RemoteConfigDefaults
{
    /// <summary>How many tries each campaign level is expected to take.</summary>
    static string FirstWinAverage => Assets.Text("Tables/FirstWinAverage")?.Trim() ?? "";

    /// <summary>How the battle adapts to a player's skill, for each range of levels.</summary>
    static string DifficultyPacks => Assets.Text("Tables/DifficultyPacks")?.Trim() ?? "";
}
