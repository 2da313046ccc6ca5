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

    static readonly SettingRule SwitchedOn = Number(1, min: 0, max: 1);
    static readonly SettingRule SwitchedOff = Number(0, min: 0, max: 1);

    static SettingRule Number(int defaultValue, int min, int max) => new(defaultValue, min, max);

    static SettingRule Factor(float defaultValue) => new(defaultValue, MinValue: 0, MaxValue: 10);

    static SettingRule ChancePercent(int percent) => Number(percent, min: 0, max: 100);

    static SettingRule Seconds(int seconds, int min = 0) => Number(seconds, min, SecondsPerDay);

    public static readonly IReadOnlyDictionary<RemoteConfigKey, SettingRule> RuleByKey = new Dictionary<
        RemoteConfigKey,
        SettingRule
    >
    {
        [RemoteConfigKey.time_save_me_count] = Number(10, min: 3, max: 60),
        [RemoteConfigKey.on_off_save_me_video_lv4] = SwitchedOff,
        [RemoteConfigKey.rate_only_save_me_video] = ChancePercent(0),
        [RemoteConfigKey.wave_dont_show_relife_video] = Number(1, min: 0, max: 100),
        [RemoteConfigKey.relife_gold_to_crystal_medium] = ChancePercent(0),
        [RemoteConfigKey.relife_gold_to_crystal_hard] = ChancePercent(0),
        [RemoteConfigKey.relife_gold_to_crystal_crazy] = ChancePercent(0),
        [RemoteConfigKey.relife_gold_to_crystal_specialmode] = ChancePercent(0),
        [RemoteConfigKey.is_change_level_of_defficult_new] = new(false),
        [RemoteConfigKey.data_config_level_of_defficult] = new(new CampaignDifficultySettings()),
        [RemoteConfigKey.first_win_avg] = new(
            "",
            TextPattern: NumberListPattern(),
            TextDescription: "numbers separated by commas, one for each level"
        ),
        [RemoteConfigKey.first_win_rate_min] = Factor(0.2f),
        [RemoteConfigKey.first_win_rate_min2] = Factor(0.6f),
        [RemoteConfigKey.first_win_rate_max] = Factor(0.9f),
        [RemoteConfigKey.first_win_rate_max2] = Factor(1.2f),
        [RemoteConfigKey.show_ads_handler] = new(
            "ninnin",
            TextPattern: OfferTurnsPattern(),
            TextDescription: "one letter for each battle: \"i\" with an offer, \"n\" without"
        ),
        [RemoteConfigKey.rate_inapp_endgame_show] = ChancePercent(100),
        [RemoteConfigKey.rate_popup_matrix_endgame] = ChancePercent(20),
        [RemoteConfigKey.cooldown_video_bonus_gold] = Seconds(600),
        [RemoteConfigKey.on_off_free_today] = SwitchedOn,
        [RemoteConfigKey.cooldown_FreeGold_Video] = Seconds(1800),
        [RemoteConfigKey.cooldown_First_VideoBonus] = Seconds(300),
        [RemoteConfigKey.on_off_free_gold] = SwitchedOn,
        [RemoteConfigKey.on_off_invite_friend] = SwitchedOn,
        [RemoteConfigKey.time_offline_free_spin] = Seconds(3600, min: 60),
        [RemoteConfigKey.time_countdowm_energy] = Seconds(120, min: 1),
        [RemoteConfigKey.free_turn_survival] = Number(2, min: 0, max: 100),
        [RemoteConfigKey.rate_DailyGift_X2Reward] = ChancePercent(0),
        [RemoteConfigKey.rate_DailyTask_X2Reward] = ChancePercent(0),
        [RemoteConfigKey.on_off_DailyGift_X2Reward_HotItem] = SwitchedOff,
        [RemoteConfigKey.rate_Weeky_X2Reward] = ChancePercent(0),
        [RemoteConfigKey.rate_Spin_X2Reward] = ChancePercent(0),
        [RemoteConfigKey.unlock_endless_level] = Number(10, min: 2, max: 180),
        [RemoteConfigKey.bonusShipLimitMax] = Number(5, min: 2, max: 100),
        [RemoteConfigKey.pvp_limit_bet_remote_40] = Number(20, min: 0, max: 100_000),
        [RemoteConfigKey.pvp_limit_bet_remote_60] = Number(30, min: 1, max: 100_000),
        [RemoteConfigKey.pvp_limit_bet_remote_gold_ratio] = Number(4000, min: 100, max: 1_000_000),
        [RemoteConfigKey.on_off_grateful] = SwitchedOn,
        [RemoteConfigKey.time_grateful] = Number(24, min: 1, max: 720),
        [RemoteConfigKey.subscription_controller] = Number(0, min: 0, max: 2),
        [RemoteConfigKey.sync_data_capping] = Seconds(300, min: 10),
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
