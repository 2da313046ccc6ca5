namespace Vantorix.Game;

/// <summary>What a tunable value is while no source says otherwise. Two are too long for a line of code.</summary>
public static class RemoteConfigDefaults
{
    public static object Of(RemoteConfigKey key) => key switch
    {
        // How many tries each campaign level is expected to take, and how battles adapt to a player's skill.
        RemoteConfigKey.first_win_avg => Assets.Text("Tables/FirstWinAverage")?.Trim() ?? "",
        RemoteConfigKey.data_config_level_of_defficult => Assets.Text("Tables/DifficultyPacks")?.Trim() ?? "",
        _ => TunedValue.All[key].Plain,
    };
}
