using System.Text.RegularExpressions;

namespace Vantorix.Protocol;

/// <summary>Default value of a setting, and the values that are allowed.</summary>
/// <param name="DefaultValue">
/// Its type is also that of the setting: whole number, decimal number, bool, text or table.
/// </param>
/// <param name="TextPattern">Pattern that a text must match.</param>
/// <param name="TextDescription">Describes the pattern in words, for the operator.</param>
public sealed partial record SettingRule(
    object DefaultValue,
    float MinValue = 0,
    float MaxValue = 0,
    Regex? TextPattern = null,
    string TextDescription = ""
)
{
    const int SecondsPerDay = 86_400;

    // Most switches are numbers, 1 for on and 0 for off. Only one setting is true or false instead.
    static readonly SettingRule SwitchedOn = Number(1, min: 0, max: 1);
    static readonly SettingRule SwitchedOff = Number(0, min: 0, max: 1);

    static SettingRule Number(int defaultValue, int min, int max) => new(defaultValue, min, max);

    static SettingRule Factor(float defaultValue) => new(defaultValue, MinValue: 0, MaxValue: 10);

    static SettingRule ChancePercent(int percent) => Number(percent, min: 0, max: 100);

    static SettingRule Seconds(int seconds, int min = 0) => Number(seconds, min, SecondsPerDay);

    /// <summary>
    /// The default value and the limits of each setting. <see cref="RemoteSettingKey"/> says what the settings do.
    /// </summary>
    public static readonly IReadOnlyDictionary<RemoteSettingKey, SettingRule> RulesByKey = new Dictionary<
        RemoteSettingKey,
        SettingRule
    >
    {
        // Revives.
        [RemoteSettingKey.time_save_me_count] = Number(10, min: 3, max: 60),
        [RemoteSettingKey.on_off_save_me_video_lv4] = SwitchedOff,
        [RemoteSettingKey.rate_only_save_me_video] = ChancePercent(0),
        [RemoteSettingKey.wave_dont_show_relife_video] = Number(1, min: 0, max: 100),
        [RemoteSettingKey.relife_gold_to_crystal_medium] = ChancePercent(0),
        [RemoteSettingKey.relife_gold_to_crystal_hard] = ChancePercent(0),
        [RemoteSettingKey.relife_gold_to_crystal_crazy] = ChancePercent(0),
        [RemoteSettingKey.relife_gold_to_crystal_specialmode] = ChancePercent(0),

        // Difficulty by player skill.
        [RemoteSettingKey.is_change_level_of_defficult_new] = new(false),
        [RemoteSettingKey.data_config_level_of_defficult] = new(new CampaignDifficultySettings()),
        [RemoteSettingKey.first_win_avg] = new(
            "",
            TextPattern: NumberListPattern(),
            TextDescription: "numbers separated by commas, one for each level"
        ),
        [RemoteSettingKey.first_win_rate_min] = Factor(0.2f),
        [RemoteSettingKey.first_win_rate_min2] = Factor(0.6f),
        [RemoteSettingKey.first_win_rate_max] = Factor(0.9f),
        [RemoteSettingKey.first_win_rate_max2] = Factor(1.2f),

        // Offers after a battle.
        [RemoteSettingKey.show_ads_handler] = new(
            "ninnin",
            TextPattern: OfferTurnsPattern(),
            TextDescription: "one letter for each battle: \"i\" with an offer, \"n\" without"
        ),
        [RemoteSettingKey.rate_inapp_endgame_show] = ChancePercent(100),
        [RemoteSettingKey.rate_popup_matrix_endgame] = ChancePercent(20),
        [RemoteSettingKey.cooldown_video_bonus_gold] = Seconds(600),

        // Free rewards.
        [RemoteSettingKey.on_off_free_today] = SwitchedOn,
        [RemoteSettingKey.cooldown_FreeGold_Video] = Seconds(1800),
        [RemoteSettingKey.cooldown_First_VideoBonus] = Seconds(300),
        [RemoteSettingKey.on_off_free_gold] = SwitchedOn,
        [RemoteSettingKey.on_off_invite_friend] = SwitchedOn,
        [RemoteSettingKey.time_offline_free_spin] = Seconds(3600, min: 60),
        [RemoteSettingKey.time_countdowm_energy] = Seconds(120, min: 1),
        [RemoteSettingKey.free_turn_survival] = Number(2, min: 0, max: 100),
        [RemoteSettingKey.rate_DailyGift_X2Reward] = ChancePercent(0),
        [RemoteSettingKey.rate_DailyTask_X2Reward] = ChancePercent(0),
        [RemoteSettingKey.on_off_DailyGift_X2Reward_HotItem] = SwitchedOff,
        [RemoteSettingKey.rate_Weeky_X2Reward] = ChancePercent(0),
        [RemoteSettingKey.rate_Spin_X2Reward] = ChancePercent(0),

        // Modes and matches.
        [RemoteSettingKey.unlock_endless_level] = Number(10, min: 2, max: CampaignLevels.Count),
        [RemoteSettingKey.bonusShipLimitMax] = Number(5, min: 2, max: 100),
        [RemoteSettingKey.pvp_limit_bet_remote_40] = Number(20, min: 0, max: 100_000),
        [RemoteSettingKey.pvp_limit_bet_remote_60] = Number(30, min: 1, max: 100_000),
        [RemoteSettingKey.pvp_limit_bet_remote_gold_ratio] = Number(4000, min: 100, max: 1_000_000),

        // The shop.
        [RemoteSettingKey.on_off_grateful] = SwitchedOn,
        [RemoteSettingKey.time_grateful] = Number(24, min: 1, max: 720),
        [RemoteSettingKey.subscription_controller] = Number(0, min: 0, max: 2),

        // Saves.
        [RemoteSettingKey.sync_data_capping] = Seconds(300, min: 10),
    };

    /// <summary>Returns what is wrong with a value; null if it is valid.</summary>
    public string? FindMistake(object value)
    {
        if (value is string text && TextPattern?.IsMatch(text) == false)
            return $"must be {TextDescription}.";
        if (value is int or float)
        {
            float number = Convert.ToSingle(value);
            if (number < MinValue || number > MaxValue)
                return $"must be between {MinValue} and {MaxValue}.";
        }
        return null;
    }

    [GeneratedRegex(@"^\s*[0-9]+(\.[0-9]+)?(\s*,\s*[0-9]+(\.[0-9]+)?)*\s*\z")]
    private static partial Regex NumberListPattern();

    [GeneratedRegex(@"^[in]{1,40}\z")]
    private static partial Regex OfferTurnsPattern();
}
