namespace Vantorix.Game;

/// <summary>Default values of the remote settings. Two are too long for code and are read from data files.</summary>
public static class RemoteSettingDefaults
{
    public static object GetValue(RemoteSettingKey key) =>
        key switch
        {
            // The first file contains how often players usually lose each level, and the second how battles adapt to a
            // player's skill.
            RemoteSettingKey.first_win_avg => Assets.ReadText("Tables/FirstWinAverage")?.Trim() ?? "",
            RemoteSettingKey.data_config_level_of_defficult => Assets.ReadText("Tables/DifficultyPacks")?.Trim() ?? "",
            _ => SettingRule.RulesByKey[key].DefaultValue,
        };
}
